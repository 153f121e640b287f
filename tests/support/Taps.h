#pragma once

#include "engine/device/InputEvent.h"
#include "engine/scene/GameObject.h"

// The player's hand. Everything goes through the queue of `Input`, and each call steps the frames that it takes.
//
// A `path` is the name of an active object, with as many names from above it as make it the only one: "Close",
// "UIMailWindow/Close". Names in between may be left out. What a player could not reach throws an `Error` that says
// why: it is missing, ambiguous, off the screen, clipped, takes no touches, or lies under another object.

Ref<GameObject> FindActive(const String& path);

/// The middle of an object in screen pixels, reachable or not.
Vector2 MiddleOf(const String& path);

void Tap(const String& path);
void TapAt(Vector2 screenPosition);

/// Steps no frame, so that what is posted next comes in the same one.
void PostTap(Vector2 screenPosition);

void PressOn(const String& path);
void PressAt(Vector2 screenPosition);

/// In even steps over so many frames.
void MovePointer(Vector2 pixels, int frames = 1);
void ReleasePointer();

/// Comes to rest before it lets go, so that nothing is flung.
void Drag(const String& path, Vector2 pixels);

/// Positive notches scroll up.
void TurnWheel(const String& path, float notches);

void TypeText(const String& text);
void PressKey(KeyCode key);
