/*
 * Fills the layers of a stage's background with segments and adds more as the camera moves towards
 * larger x. A battle-ready message brings a map name, CreateBackground lays the first segments,
 * and OnFrame then calls CreateLayers whenever the nearest layer's camera passes `_checkX`.
 * `_lastCount` is the next place to fill and is shared by the layers, while `_mapLayerList` holds
 * the placed segments under the same indexes as LayerList. Init has to run before segments are
 * placed; after RemoveAllLayerObjects it runs again through CreateBackground.
 */
#include "game/battle/presentation/stage/BattleStageBackgroundLayerController.h"

#include "engine/draw/Camera.h"
#include "engine/types/Json.h"
#include "game/battle/messages/Msg_BattlePvPReady.h"
#include "game/battle/messages/Msg_BattleStageReady.h"
#include "game/battle/messages/Msg_BattleTutorialReady.h"
#include "game/battle/presentation/stage/BattleStageBackgroundLayer.h"
#include "game/content/ResourceLoad.h"
#include "game/core/messages/BattleSetUpMessages.h"
#include "game/player/resources/Data_BackgroundResource.h"
#include "game/player/world/Data_Stage.h"

namespace {

/// None for a payload that does not set a battle up.
String MapNameOf(const Any& ready) {
    // The type of the payload decides, not the message ID. A stage or tutorial payload counts only
    // if it has StageData, while the other two carry the map name themselves.
    if (const auto stage = ready.As<Msg_BattleStageReady>(); stage && stage->StageData)
        return stage->StageData->MapName;
    if (const auto tutorial = ready.As<Msg_BattleTutorialReady>(); tutorial && tutorial->StageData)
        return tutorial->StageData->MapName;
    if (const auto arena = ready.As<Msg_BattlePvPReady>()) return arena->MapName;
    if (const auto test = ready.As<Msg_Test_SkillTestReady>()) return test->MapName;
    return nullptr;
}

} // namespace

void BattleStageBackgroundLayerController::AwakeImpl() {
    MessageListener::AwakeImpl();
    Init();
}

void BattleStageBackgroundLayerController::Init() {
    _cameraDic.Clear();
    _mapLayerList.Clear();
    _resourceData = New<Data_BackgroundResource>();
    if (const String list = ResourceLoad::GetBackgroundList(); !list.IsEmpty()) Json::Fill(list, _resourceData);

    for (int layer = 0; layer < LayerList.Count(); ++layer) {
        const Ref<GameObject> node = LayerList[layer]->GetGameObject();
        for (const Ref<GameObject>& leftover : node->GetChildren()) leftover->SetActive(false);
        if (ParallaxCameraList.HasIndex(layer)) _cameraDic.Set(node->GetName(), ParallaxCameraList[layer]);
        _mapLayerList.Add({});
    }
    if (!ParallaxCameraList.IsEmpty() && ParallaxCameraList.Last())
        _checkCameraTransform = ParallaxCameraList.Last()->GetTransform();
}

void BattleStageBackgroundLayerController::AddMessageListener() {
    MessageListener::AddMessageListener();
    using enum MessageID;
    AddListener({Call_Battle_Tutorial_Ready, Call_Battle_Stage_Ready, Call_PvPBattle_Ready,
                 Event_Battle_SkillAwakenActionBegin, Event_Battle_SkillAwakenActionEnd,
                 Call_Test_Battle_SkillTestReady, Call_Test_Battle_AITestReady});
}

void BattleStageBackgroundLayerController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (msgID == MessageID::Event_Battle_SkillAwakenActionBegin) return ShowNearestLayer(false);
    if (msgID == MessageID::Event_Battle_SkillAwakenActionEnd) return ShowNearestLayer(true);
    if (const String name = MapNameOf(data); !name.IsEmpty()) CreateBackground(name);
}

void BattleStageBackgroundLayerController::OnFrame() {
    if (_ready && _checkCameraTransform && _checkCameraTransform->GetPosition().x > _checkX) CreateLayers();
}

void BattleStageBackgroundLayerController::CreateBackground(const String& backgroundName) {
    // RemoveAllLayerObjects drops the data, and Init then also rebuilds the lists for each layer
    // that were cleared with it.
    if (!_resourceData) Init();
    _currentBackgroundName = backgroundName;
    // Place -1 lies one width before the node's origin and goes in first, which keeps a new
    // layer's list in order of x.
    FirstLayers();
    CreateLayers();
    _ready = true;
}

void BattleStageBackgroundLayerController::FirstLayers() {
    for (int layer = 0; layer < LayerList.Count(); ++layer) PlaceSegment(layer, -1);
}

// Adds PreLoadMapCount places to every layer, then moves the mark. The first call fills places 0
// and 1. If the nearest layer's segments are 30 wide and its node stands unscaled at the world
// origin, the last one is at 30 and `_checkX` becomes 30 - 25 = 5.
void BattleStageBackgroundLayerController::CreateLayers() {
    const int first = _lastCount;
    _lastCount += PreLoadMapCount;
    for (int layer = 0; layer < LayerList.Count(); ++layer)
        for (int place = first; place < _lastCount; ++place) PlaceSegment(layer, place);

    // Without a nearest layer to measure by, the mark still moves on, or every frame would add segments.
    if (_mapLayerList.IsEmpty() || _mapLayerList.Last().IsEmpty()) _checkX += UpdateMapCheckDistance;
    else _checkX = _mapLayerList.Last().Last()->GetTransform()->GetPosition().x - UpdateMapCheckDistance;
}

void BattleStageBackgroundLayerController::PlaceSegment(int layer, int place) {
    const Ref<GameObject> node = LayerList[layer]->GetGameObject();
    const String name = _resourceData->GetRandomResourceName(_currentBackgroundName, node->GetName());
    const Template original = ResourceLoad::GetBackground(name);
    // The place stays empty, but later segments keep their positions, as these come from the place
    // and not from the length of the list.
    if (!original) return;
    const auto segment = Instantiate<BattleStageBackgroundLayer>(original, node, fmt::format("{}_{}", name, _index++));
    if (!segment) return;

    _mapLayerList[layer].Add(segment);
    segment->Set(node->GetName(), _cameraDic.Get(node->GetName()));
    segment->GetGameObject()->SetLayerInTree(node->GetLayer());
    Vector3 position = segment->GetTransform()->GetLocalPosition();
    // Places are multiples of the segment's own width: 20 wide at place 3 gives 60. Segments of
    // one layer therefore need equal widths to join up.
    position.x = segment->Width * float(place);
    segment->GetTransform()->SetLocalPosition(position);
}

void BattleStageBackgroundLayerController::ShowNearestLayer(bool shown) {
    if (_mapLayerList.IsEmpty()) return;
    for (const auto& segment : _mapLayerList.Last()) segment->GetGameObject()->SetActive(shown);
}

void BattleStageBackgroundLayerController::RemoveOldLayers() {
    for (const auto& segments : _mapLayerList) {
        for (const Ref<BattleStageBackgroundLayer>& segment : segments) {
            if (!segment->RemoveCheck(RemoveMapCheckDistance)) continue;
            segment->GetGameObject()->Destroy();
            segments.Remove(segment);
        }
    }
}

// Puts the counters back so that the next background starts at place 0. With `_ready` off, OnFrame
// adds nothing while there is no data to draw from. `_index` runs on, so names are not reused.
void BattleStageBackgroundLayerController::RemoveAllLayerObjects() {
    _checkX = 0;
    _lastCount = 0;
    _resourceData = nullptr;
    _ready = false;
    _mapLayerList.Clear();
    for (const Ref<Transform>& node : LayerList) node->GetGameObject()->DestroyChildren();
}
