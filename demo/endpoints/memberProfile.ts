import type { Endpoints } from '../club'

export const memberProfileEndpoints: Endpoints = () => {}
