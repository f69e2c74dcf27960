/*
 * Exports an empty function, so it registers no routes.
 */
import type { Endpoints } from '../club'

export const noticesEndpoints: Endpoints = () => {}
