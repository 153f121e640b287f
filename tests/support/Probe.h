#pragma once

#include "engine/scene/GameObject.h"

/// A component that writes each of its hooks into a journal as "Name.Hook", and does in it what a test gives it.
class Probe : public Component {
public:
    /// What has been written since the last call, joined by spaces. Frame hooks count only with `journalsFrames`.
    static std::string TakeJournal() { return std::exchange(Journal(), {}); }
    static void Note(std::string_view entry) { Journal() += (Journal().empty() ? "" : " ") + std::string(entry); }

    /// On a new object; under a dormant root its hooks wait for `Wake`.
    static Ref<Probe> Create(const String& name, const Ref<GameObject>& parent = nullptr) {
        return GameObject::Create(name, parent)->AddComponent<Probe>();
    }

    std::map<std::string, std::function<void()>> during;
    bool journalsFrames = false;

protected:
    void OnCreate() override { Run("Create"); }
    void OnEnable() override { Run("Enable"); }
    void OnDisable() override { Run("Disable"); }
    void OnFirstFrame() override { Run("FirstFrame", journalsFrames); }
    void OnStep() override { Run("Step", journalsFrames); }
    void OnFrame() override { Run("Frame", journalsFrames); }
    void OnLateFrame() override { Run("LateFrame", journalsFrames); }
    void OnDestroy() override { Run("Destroy"); }
    void OnFocus(bool focused) override { Run(focused ? "Focus" : "Unfocus"); }
    void OnPause(bool paused) override { Run(paused ? "Pause" : "Unpause"); }
    void OnQuit() override { Run("Quit"); }

private:
    static std::string& Journal() {
        static std::string journal;
        return journal;
    }

    void Run(const std::string& hook, bool journaled = true) {
        if (journaled) Note(GetGameObject()->GetName() + "." + hook);
        if (const auto action = during.find(hook); action != during.end()) action->second();
    }
};
