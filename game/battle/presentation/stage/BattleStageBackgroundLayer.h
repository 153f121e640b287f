#pragma once

#include "game/core/bus/MessageListener.h"

class BattleObjectAlphaByBlackScreen;
class Camera;

/// One segment of one layer of the background.
class BattleStageBackgroundLayer : public MessageListener {
public:
    float Width = 0; // in the layer's units
    String LayerName;

    void Set(const String& layerName, const Ref<Camera>& mainCamera);

    /// Whether the layer's camera has left it further behind than this.
    bool RemoveCheck(float checkDistance) const;

protected:
    void AwakeImpl() override;

private:
    Ref<Transform> _mainCamera;
    Ref<BattleObjectAlphaByBlackScreen> _alphaByBlackScreen;
};

/// Makes the sprite on its object twinkle.
class BattleStageBackgroundEffect_Shine : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
};
