#pragma once

#include "engine/scene/Template.h"
#include "game/core/bus/MessageListener.h"

/// Marks the object of a fighter that its shadow goes under.
class BattleShadowPos : public Component {};

/// Keeps to the height of its anchor.
class BattleShadow : public Component {
public:
    Ref<Transform> ShadowImage;

    void Set(const Ref<Transform>& targetTransform);

protected:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    Vector3 _pos;
};

/// Gives a shadow to every new fighter that has a place for one.
class BattleShadowController : public MessageListener {
public:
    Template ShadowObject;

    void CreateShadow(const Ref<BattleShadowPos>& shadowPos);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};
