#pragma once

#include "engine/scene/GameObject.h"

/// Calls the components' hooks for the frame. Frame hooks run in the order in which the components were last
/// enabled; device events go through the scenes from the roots down.
class Hooks {
public:
    /// For all that have become active since the last call, and for what those make active in turn.
    static void RunFirstFrames();

    /// As many fixed steps as the game's clock has gathered.
    static void RunSteps();
    static void RunFrames();
    static void RunLateFrames();

    // These reach every component whose `OnCreate` has run, active or not.
    static void ReportFocus(bool focused);
    static void ReportPause(bool paused);
    static void ReportQuit();

    /// Forgets the part of a fixed step that has gathered.
    static void Reset();

private:
    friend class Component;
    friend class GameObject;
    friend class Scenes;

    static void AddRunning(Component& component);
    static void RemoveRunning(Component& component);
    static void RunOnRunning(void (Component::*hook)());
    static void RunOnCreated(auto hook);

    static void DestroyLate(const Ref<Object>& objectOrComponent);
    static void DestroyDoomed();
    static void DestroyNow(GameObject& object);
    static void DestroyNow(Component& component);
};
