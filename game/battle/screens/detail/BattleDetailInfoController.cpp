/*
 * Times how long the pointer rests on a fighter and then shows that fighter close up. Presses and
 * messages only set flags; OnFrame reads them, counts the time and calls Open. Open moves the
 * fighter, its sub characters and its health bar to the detail layers, aims the cameras and opens
 * the window. The hide message for that window leads to Close, which puts everything back, so
 * _shownCharacter and _selectedCharacterHpBar must survive until then.
 */
#include "game/battle/screens/detail/BattleDetailInfoController.h"

#include "engine/device/Input.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/ui/Canvas.h"
#include "game/battle/screens/bars/InfoBars.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/battle/units/BattleCharacterTargetController.h"
#include "game/core/GameDefine.h"
#include "game/core/GameUtil.h"
#include "game/core/LayerInfo.h"
#include "game/player/TutorialDataManager.h"
#include "game/ui/stack/OpenScreen.h"

using enum MessageID;

namespace {

constexpr int MiddleSlot = 4;
constexpr float TallestFighter =
    2.2f; // world units that the window has room for; a taller one is seen from further off
constexpr const char* StepsWithDetailView[] = {TutorialKeys::event_stage2_attack1, TutorialKeys::event_stage2_attack2,
                                               TutorialKeys::event_stage3_attack2};

// Moves a fighter together with its sub characters, skipping those it lacks. Open passes the
// middle slot and a detail layer, Close the fighter's own slot and the player layer.
void Place(const Ref<BattleCharacter>& character, int slotX, int slotY, int layer) {
    for (const Ref<BattleCharacter>& body : {character, character->SubCharacter1, character->SubCharacter2}) {
        if (!body) continue;
        body->GetGameObject()->SetLayerInTree(layer);
        body->GetTransform()->SetLocalPosition(GameUtil::GetCharacterLocalPosition(slotX, slotY));
    }
}

// Gives how much more height the cameras must cover on a screen narrower than the canvas's shape.
// With a reference of 1280 by 720, for example, a 1024 by 768 screen gives 0.75 * 1280 / 720,
// about 1.33. Wider screens would give less than 1 and are held at 1.
float CanvasHeightFactor() {
    const Vector2 screen = Display::GetSize();
    return std::max(1.0f, screen.y / screen.x * Canvas::DefaultReference.x / Canvas::DefaultReference.y);
}

} // namespace

void BattleDetailInfoController::AwakeImpl() {
    MessageListener::AwakeImpl();
    ShowCameras(false);
}

void BattleDetailInfoController::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_BeginTeamTurn, Event_Battle_SeletAllSkillCards_Ready, Event_Battle_BeginTeamAction,
                 Event_Battle_AutoPlay, Event_UI_Hide, Call_Tutorial_ShowDetailView, Event_Battle_BeginCardMove,
                 Event_Battle_EndCardMove});
}

void BattleDetailInfoController::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Event_Battle_BeginTeamTurn: _enable = data.As<int>() == CharacterGroupID::Ally; break;
    case Event_Battle_SeletAllSkillCards_Ready:
    case Event_Battle_BeginTeamAction: _enable = false; break;
    case Event_Battle_AutoPlay: _autoPlay = data.As<bool>().value_or(false); break;
    case Event_Battle_BeginCardMove:
    // The start and the end of a card move both cancel a running hold, so the view opens
    // afterwards only on a new press.
    case Event_Battle_EndCardMove:
        _cardMoving = msgID == Event_Battle_BeginCardMove;
        _checking = false;
        break;
    case Call_Tutorial_ShowDetailView: Open(data.As<BattleCharacter>()); break;
    case Event_UI_Hide:
        if (data.As<String>() == WindowUIName::BattleDetailInfo) Close();
        break;
    default: break;
    }
}

void BattleDetailInfoController::OnPress() {
    _selectedCharacter = nullptr;
    _showCheckTime = 0;
    _checking = true;
}

void BattleDetailInfoController::OnRelease() {
    _checking = false;
}

bool BattleDetailInfoController::MayOpen() const {
    if (_cardMoving || _autoPlay || !_enable) return false;
    // During a tutorial the hold works only at the listed steps; outside it, the flags above
    // decide alone.
    return !TutorialDataManager::Instance()->IsTutorialPlay ||
           std::ranges::any_of(StepsWithDetailView, TutorialDataManager::IsAtStep);
}

void BattleDetailInfoController::OnFrame() {
    // Repeated on each frame while a fighter is shown, so the cameras follow a change of the
    // screen's shape.
    if (_shownCharacter) FitCameras();
    if (!_checking || !MayOpen()) return;
    const Ref<BattleCharacter> fighter = BattleCharacterTargetController::FindUnderPointer();
    // The hold belongs to the first fighter found under the pointer, and sliding off it or onto
    // another one ends it. Until one has been found, the pointer may still slide onto a fighter.
    if (_selectedCharacter && fighter != _selectedCharacter) return OnRelease();
    _selectedCharacter = fighter;
    if (!fighter) return;
    _showCheckTime += Time::GetDelta(Clock::Real);
    if (_showCheckTime > GameDefine::InGame_ShowDetailDelay) Open(fighter);
}

void BattleDetailInfoController::Open(const Ref<BattleCharacter>& character) {
    // The tutorial message comes here without passing MayOpen, so these checks cannot be left to
    // OnFrame. Refusing while a fighter is shown keeps the first one from being left on the detail
    // layer.
    if (!character || character->IsDead || _shownCharacter) return;
    _shownCharacter = character;
    _enable = _checking = false;
    Place(character, MiddleSlot, MiddleSlot, LayerInfo::Detail01);

    const auto bar = BarController->InfoBars().Find(
        [&](const Ref<UIBattleCharacterInfoBar>& one) { return one->Character() == character; });
    if (bar) {
        _selectedCharacterHpBar = bar->GetGameObject();
        _selectedCharacterHpBar->SetLayerInTree(LayerInfo::Detail02);
        _selectedCharacterHpBar->SetParent(DetailUICanvas);
    }

    const float side = character->GroupID == CharacterGroupID::Ally ? 1 : -1;
    // Read after Place, so that the cameras aim at the middle slot and not at the fighter's place
    // in the battle.
    const Vector3 feet = character->GetTransform()->GetPosition();
    // A fighter 3.3 units tall gives 3.3 / 2.2 = 1.5, so the offset and the camera size both grow
    // by half. At 2.2 units or less the factor stays 1.
    const float distance = std::max(1.0f, (character->HeadPos->GetPosition().y - feet.y) / TallestFighter);
    const Vector3 focus = feet + Vector3{CameraOffset.x * side, CameraOffset.y, 0} * distance;
    for (const Ref<GameObject>& camera : {DetailCamera, DetailUICamera}) camera->GetTransform()->SetPosition(focus);
    _cameraSize = CameraSize * distance;
    FitCameras();
    ShowCameras(true);
    OpenScreen(WindowUIName::BattleDetailInfo,
               {{Event_BattleDetail_SelectionCharacter, character}, {Event_BattleDetail_Show}});
}

void BattleDetailInfoController::Close() {
    _enable = true;
    ShowCameras(false);
    // The exchange clears the field while the fighter is put back, which lets Open accept a
    // fighter again and makes a repeated Close skip this step.
    if (const Ref<BattleCharacter> character = std::exchange(_shownCharacter, nullptr))
        Place(character, character->SlotX, character->SlotY, LayerInfo::Player);
    if (const Ref<GameObject> bar = std::exchange(_selectedCharacterHpBar, nullptr)) {
        bar->SetParent(BarController->GetGameObject());
        bar->SetLayerInTree(LayerInfo::WorldUI);
    }
    SendMessage(Event_BattleDetail_Hide);
}

void BattleDetailInfoController::FitCameras() {
    for (const Ref<GameObject>& camera : {DetailCamera, DetailUICamera})
        camera->GetComponent<Camera>()->Size = _cameraSize * CanvasHeightFactor();
}

void BattleDetailInfoController::ShowCameras(bool show) {
    for (const Ref<GameObject>& part : {DetailCamera, DetailUICamera, DetailUICanvas}) part->SetActive(show);
}
