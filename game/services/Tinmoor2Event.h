#pragma once

/// The base of everything that the game posts on its event bus. What an event tells are fields of its class.
struct Tinmoor2Event
{
};
