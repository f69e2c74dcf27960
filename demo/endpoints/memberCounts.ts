/*
 * Exports a function that does nothing, so no routes are added.
 */
import type { Endpoints } from '../club'

export const memberCountsEndpoints: Endpoints = () => {}
