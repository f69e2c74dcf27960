/*
 * Has an empty function as its export and thus adds no routes.
 */
import type { Endpoints } from '../club'

export const scheduleEndpoints: Endpoints = () => {}
