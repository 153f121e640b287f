#pragma once

#include "engine/object/Map.h"
#include "game/core/bus/MessageListener.h"

class BattleStageBackgroundLayer;
class Camera;
class Data_BackgroundResource;

/// Lays the background out ahead of the camera, from segments drawn at random. Each layer has its own camera: the
/// larger that is, the slower the layer moves.
class BattleStageBackgroundLayerController : public MessageListener {
public:
    static constexpr int PreLoadMapCount = 2;
    static constexpr float UpdateMapCheckDistance = 25;
    static constexpr float RemoveMapCheckDistance = 15;

    // Both from far to near. A layer is named as in "Data/BackgroundList".
    List<Ref<Camera>> ParallaxCameraList;
    List<Ref<Transform>> LayerList;

    void CreateBackground(const String& backgroundName);
    void RemoveOldLayers();
    void RemoveAllLayerObjects();

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnFrame() override;

private:
    void Init();
    void FirstLayers();
    void CreateLayers();
    void PlaceSegment(int layer, int place);
    void ShowNearestLayer(bool shown);

    Ref<Data_BackgroundResource> _resourceData;
    Ref<Transform> _checkCameraTransform;
    float _checkX = 0;
    int _lastCount = 0;
    String _currentBackgroundName = "";
    Map<String, Ref<Camera>> _cameraDic;
    List<List<Ref<BattleStageBackgroundLayer>>> _mapLayerList;
    int _index = 0;
    bool _ready = false;
};
