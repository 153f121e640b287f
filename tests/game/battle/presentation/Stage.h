/*
 * Provides the bare battle stage for presentation tests: it instantiates the Battle/Stage
 * template, steps two frames, and helps find components, hidden ones included, and build effect
 * messages.
 */
#pragma once

#include "engine/scene/Template.h"
#include "game/battle/messages/PresentationMessages.h"
#include "tests/support/ScreenStage.h"

/// The stage of a battle with nobody on it.
class BattleStageTest : public testing::Test {
protected:
    BattleStageTest() { StepFrames(2); }

    template <class T>
    Ref<T> Find() const {
        return stage->GetComponentInChildren<T>(Search::IncludeInactive);
    }

    static Ref<Msg_BattleFX> Effect(const String& name, Vector3 position = {}) {
        const auto request = New<Msg_BattleFX>();
        request->FXName = name;
        request->Position = position;
        return request;
    }

    // Declared before the stage, so the services exist when the template is instantiated and
    // outlive it.
    const ScreenStage services;
    const Ref<GameObject> stage = Instantiate(Template::Load("Battle/Stage"));
};
