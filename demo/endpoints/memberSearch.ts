import type { Endpoints } from '../club'

export const memberSearchEndpoints: Endpoints = () => {}
