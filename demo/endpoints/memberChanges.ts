/*
 * Registers no routes: the function it exports has an empty body.
 */
import type { Endpoints } from '../club'

export const memberChangesEndpoints: Endpoints = () => {}
