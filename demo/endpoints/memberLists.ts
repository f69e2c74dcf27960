/*
 * Adds no routes, as the exported function is empty.
 */
import type { Endpoints } from '../club'

export const memberListsEndpoints: Endpoints = () => {}
