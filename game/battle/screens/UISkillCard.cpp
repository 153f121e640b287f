/*
 * Draws one skill card, moves it with tweens and turns the pointer into messages. A press starts
 * in BeginPress, is watched from OnFrame by CheckDrag and CheckHold, and ends in EndPress, which
 * tells whether it was a tap. Cards learn of each other over the bus: while one is held, its press
 * message has set `_otherCardPress` on the others, and they refuse presses until the release. Rank
 * and locks live in CardData, and `_lock` is worked out from it.
 */
#include "game/battle/screens/UISkillCard.h"

#include "engine/device/Input.h"
#include "engine/draw/Display.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Image.h"
#include "game/battle/cards/Data_Card.h"
#include "game/battle/messages/PresentationMessages.h"
#include "game/battle/units/BattleCharacter.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/GameDefine.h"
#include "game/core/bus/MessageManager.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/skills/Data_Skill.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/Showing.h"

using enum MessageID;

namespace {

constexpr float ArtFadeSeconds = 0.05f;

// The one card that the tutorial lets the player drag.
constexpr const char* DragStep = TutorialKeys::event_stage2_dragcard;
constexpr int DragStepCharacterID = 3;
constexpr int DragStepRank = 2;

/// None for a fighter without a faction.
String AwakenAppearFx(const Ref<Data_Character>& character) {
    const auto zovurari = character.As<Data_Character_Zovurari>();
    switch (zovurari ? zovurari->AffiliationType() : Type_Affiliation::None) {
    case Type_Affiliation::Rosemary: return GameDefine::InGame_Fx_CardAwaken_Appear_1;
    case Type_Affiliation::Dornmark: return GameDefine::InGame_Fx_CardAwaken_Appear_2;
    case Type_Affiliation::Fernsong: return GameDefine::InGame_Fx_CardAwaken_Appear_3;
    case Type_Affiliation::Quorensa: return GameDefine::InGame_Fx_CardAwaken_Appear_4;
    case Type_Affiliation::Tessarian: return GameDefine::InGame_Fx_CardAwaken_Appear_5;
    default: return nullptr;
    }
}

} // namespace

void UISkillCard::AwakeImpl() {
    MessageListener::AwakeImpl();
    SetEnable(false);
    _collider = GetComponent<BoxCollider>();
}

void UISkillCard::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_EndCardMove, Event_Battle_TargetSelection, Event_Battle_BeginTeamTurn,
                 Event_Battle_SeletAllSkillCards_Ready, Event_Battle_SkillCardPress, Event_Battle_SkillCardRelease});
}

void UISkillCard::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (_onlyViewer || !GetGameObject()->IsActiveInTree()) return;
    switch (msgID) {
    case Event_Battle_SkillCardPress:
        // The sender hears its own message too. If it set the flag on itself, EndPress would give
        // up before sending the release.
        if (data.As<UISkillCard>() != this) _otherCardPress = true;
        break;
    case Event_Battle_SkillCardRelease: _otherCardPress = false; break;
    case Event_Battle_BeginTeamTurn: _forceLock = false; break;
    case Event_Battle_SeletAllSkillCards_Ready: _forceLock = true; break;
    case Event_Battle_EndCardMove:
        if (data.As<UISkillCard>() == this) GetTransform()->SetLocalScale(Vector3{1, 1, 1} * NormalScale);
        break;
    case Event_Battle_TargetSelection:
        // Second half of a tap on a card that needs a target: OnRelease_Normal asked for the
        // choice, and the card whose data comes back now reports itself as selected. The null
        // check keeps a card without data from matching a payload that is not a card.
        if (CardData && data.As<Data_Card>() == CardData) SendMessage(Event_Battle_SelectionCard, CardData);
        break;
    default: break;
    }
}

Ref<BattleCharacter> UISkillCard::Character() const {
    return CardData->Character;
}

int UISkillCard::SkillID() const {
    return CardData->SkillData->ID();
}

Type_Skill UISkillCard::SkillType() const {
    return CardData->SkillData->Type;
}

int UISkillCard::CardLevel() const {
    return CardData->Rank;
}

List<int> UISkillCard::LockSkillAttributionList() const {
    return CardData->LockSkillAttributionList;
}

bool UISkillCard::IsLock() const {
    return _lock;
}

bool UISkillCard::ReadyDestroy() const {
    return _destroyReady;
}

// Drawing

void UISkillCard::Set(const Ref<Data_Card>& cardData, bool onlyCardBack) {
    CardData = cardData;
    ShowSprite(CardImage, ResourceLoad::GetSkillImage(cardData->SkillData->Image_Card()));
    ShowFace(onlyCardBack);
    // Takes the cover off the back, though TakesInput still refuses a face-down card. It precedes
    // UpdateFrameImage, which applies `_enable` again.
    if (onlyCardBack) SetEnable(true);
    UpdateFrameImage();
}

void UISkillCard::Set(const Ref<UISkillCard>& card) {
    Set(card->CardData, card->_onlyCardBack);
}

// CardData is left alone here, so on a card without it, calls that read it, such as SkillType or
// UpdateFrameImage, must not follow.
void UISkillCard::Set(Type_Skill skillType, const String& cardImage, const String& cardIconImage, int rank) {
    ShowSprite(CardImage, ResourceLoad::GetSkillImage(cardImage));
    ShowFace(false);
    SetFrame(skillType, rank, cardIconImage);
}

void UISkillCard::ShowFace(bool back) {
    _onlyCardBack = back;
    Front->SetActive(!back);
    Back->SetActive(back);
}

void UISkillCard::UpdateFrameImage() {
    UpdateLockSkillAttribution();
    SetFrame(SkillType(), CardLevel(), CardData->SkillData->GetSkillTypeIconName(CardLevel()));
}

// Ranks count from 1 and the lists from 0, with -1 for no entry. An active card of rank 2 shows
// ActiveSkillFrameList[1] face up and BackList[1] face down. An awakening card face down shows the
// last back, so index 3 of 4. ShowFace must come first, as `_onlyCardBack` picks the side.
void UISkillCard::SetFrame(Type_Skill skillType, int rank, const String& skillTypeIcon) {
    const bool active = skillType == Type_Skill::Active;
    const bool awaken = skillType == Type_Skill::Awaken;
    const int frame = active ? rank - 1 : -1;
    ShowOnly(ActiveSkillFrameList, _onlyCardBack ? -1 : frame);
    AwakenSkillFrame->SetActive(awaken && !_onlyCardBack);
    ShowOnly(BackList, !_onlyCardBack ? -1 : awaken ? BackList.Count() - 1 : frame);
    if (active || awaken) ShowSprite(CardMark, active ? ResourceLoad::GetIcon(skillTypeIcon) : nullptr);
}

// Ranks

bool UISkillCard::IsEquals(const Ref<UISkillCard>& block) const {
    return SkillType() != Type_Skill::Awaken && block->SkillType() != Type_Skill::Awaken &&
           Character() == block->Character() && SkillID() == block->SkillID();
}

void UISkillCard::SetLink(int link) {
    CardData->Rank = link;
    UpdateLockSkillAttribution();
}

void UISkillCard::AddLink(int link) {
    SetLink(CardLevel() + link);
}

void UISkillCard::SetLevelUpDown(int addLevel) {
    if (SkillType() != Type_Skill::Active) return;
    // Rank 1 with an `addLevel` of -2 gives -1 and is clamped to 1.
    SetLink(std::clamp(CardLevel() + addLevel, 1, GameDefine::InGame_Card_MaxCardRank));
    UpdateFrameImage();

    const bool up = addLevel > 0;
    SpawnFx(up ? GameDefine::InGame_Fx_CardRankUp : GameDefine::InGame_Fx_CardRankDown);
    MessageManager::SendMessage(Call_Audio_PlayFX,
                                up ? Audio::cd_sound_ui_skill_rank_up : Audio::cd_sound_ui_skill_rank_down);
}

// Movement

void UISkillCard::SetReady(Vector3 beginPos) {
    Stop();
    GetTransform()->SetLocalPosition(beginPos);
}

// Sends the card to its slot along x alone, keeping y and z. With `nonAction` it is there at once;
// otherwise its art fades in and the card slides once `delay` is over.
void UISkillCard::Issue(Vector3 endPos, float duration, float delay, bool enable, bool nonAction) {
    Stop();
    GetGameObject()->MoveToFirst();
    if (!_onlyCardBack) SetEnable(enable);
    if (nonAction) {
        CardImage->SetColor(Color::White);
        const Vector3 position = GetTransform()->GetLocalPosition();
        return GetTransform()->SetLocalPosition({endPos.x, position.y, position.z});
    }

    CardImage->SetAlpha(0);
    Tween::Fade(CardImage, 1, ArtFadeSeconds);
    PlayMoveSound(endPos.x, delay);
    Tween::MoveLocalX(GetTransform(), endPos.x, duration).WithDelay(delay);
    if (SkillType() == Type_Skill::Awaken && !_onlyCardBack) PlayAwakenArrival();
}

// Returns `duration` in both cases, without `delay`. With `nonAnimation` the callback runs before
// this returns, so the caller must be ready for it by then.
float UISkillCard::Move(Vector3 movePos, float duration, float delay, const Callback<void()>& completeCallback,
                        bool nonAnimation) {
    if (nonAnimation) {
        GetTransform()->SetLocalPosition(movePos);
        completeCallback();
    } else {
        PlayMoveSound(movePos.x, delay);
        Tween::MoveLocal(GetTransform(), movePos, duration).WithDelay(delay).OnComplete(completeCallback);
    }
    return duration;
}

void UISkillCard::Stop() {
    Tween::StopAllOf(GetTransform());
}

bool UISkillCard::Collision(const Ref<UISkillCard>& otherCard) const {
    return _collider && _collider->GetBounds().Contains(otherCard->GetTransform()->GetPosition().XY());
}

void UISkillCard::PlayMoveSound(float toX, float delay) {
    const bool players = Character() && Character()->GroupID == CharacterGroupID::Ally;
    if (players && toX != GetTransform()->GetLocalPosition().x)
        SendMessageDelay(Call_Audio_PlayFX, Audio::ingame_card_move, delay);
}

void UISkillCard::PlayAwakenArrival() {
    SendMessage(Call_Audio_PlayFX, Audio::ingame_card_get_awaken);
    if (const String appear = AwakenAppearFx(Character()->Data); !appear.IsEmpty()) SpawnFx(appear);
    // Without automatic removal, this effect stays under FxParent until SetDestroy clears it.
    SpawnFx(GameDefine::InGame_Fx_CardAwaken, false);
}

void UISkillCard::SpawnFx(const String& name, bool autoDestroy) {
    const auto fx = New<Msg_BattleFX>();
    fx->FXName = name;
    fx->Parent = FxParent->GetTransform();
    fx->AutoDestroy = autoDestroy;
    SendMessage(Call_Battle_SpawnFx, fx);
}

void UISkillCard::ShowFx() {}

// Switches and locks

void UISkillCard::SetEnable(bool enable) {
    _enable = _buttonEnable = enable;
    // A locked card keeps its cover on; `_enable` is remembered and takes effect once the lock
    // goes.
    if (!_lock && !_onlyViewer) Disable->SetActive(!enable);
}

void UISkillCard::SetButtonEnable(bool enable) {
    _buttonEnable = enable;
}

void UISkillCard::SetOnlyViewer(bool viewer) {
    _onlyViewer = viewer;
}

void UISkillCard::SetDisableOff() {
    Disable->SetActive(false);
}

void UISkillCard::SetLockSkillAttribution(const List<int>& lockList) {
    LockSkillAttributionList().AddRange(lockList);
    UpdateLockSkillAttribution();
}

void UISkillCard::RemoveLockSkillAttribution(const List<int>& lockList) {
    for (const int attribution : lockList) LockSkillAttributionList().Remove(attribution);
    UpdateLockSkillAttribution();
}

void UISkillCard::UpdateLockSkillAttribution() {
    // Worked out again from the list, so this has to follow each change to it. When the card is
    // unlocked, SetEnable also sets `_buttonEnable` to `_enable`, which undoes an earlier
    // SetButtonEnable.
    _lock = LockSkillAttributionList().Contains(int(CardData->SkillAttribution()));
    LockMark->SetActive(_lock);
    if (_lock) Disable->SetActive(true);
    else SetEnable(_enable);
}

// Removal

void UISkillCard::SetReadyDestroy() {
    // Set before hiding, because a card that is hidden while held gets its release, and TakesInput
    // must then refuse to count it as a tap.
    _destroyReady = true;
    GetGameObject()->SetActive(false);
}

void UISkillCard::SetDestroy(float delay) {
    _destroyReady = true;
    // Sent at once, so that the effects are handled before the card, their parent, is destroyed.
    for (const Ref<GameObject>& fx : FxParent->GetChildren()) SendMessageImmediate(Call_Battle_DespawnFx, fx);
    if (delay > 0) GetGameObject()->DestroyAfter(delay);
    else GetGameObject()->Destroy();
}

// The pointer. A card that is hidden or destroyed while it is held gets its release too, which frees the others.

void UISkillCard::OnPress() {
    _infoLock = TutorialDataManager::IsAtStep(DragStep);
    _infoLock ? OnPress_TutorialDrag() : OnPress_Normal();
}

void UISkillCard::OnPress_Normal() {
    if (!BeginPress()) return;
    _pressCheck = true;
    _pressDelay = 0;
}

void UISkillCard::OnPress_TutorialDrag() {
    if (Character()->Data->ID() == DragStepCharacterID && CardLevel() == DragStepRank) BeginPress();
}

void UISkillCard::OnRelease() {
    _infoLock = false;
    // The step is asked for again, so a press that began in it and ends after it is released as a
    // normal one.
    TutorialDataManager::IsAtStep(DragStep) ? OnRelease_TutorialDrag() : OnRelease_Normal();
}

void UISkillCard::OnRelease_Normal() {
    if (!EndPress()) return;
    SendMessageImmediate(CardData->NeedTarget() ? Call_Battle_ShowTargetSelection : Event_Battle_SelectionCard,
                         CardData);
}

void UISkillCard::OnRelease_TutorialDrag() {
    // EndPress must still run to free the other cards, but its answer is dropped, so a tap plays
    // nothing in this step.
    EndPress();
}

// `_lock` is not tested here, since a locked card may be dragged and held; EndPress tests it for
// the tap.
bool UISkillCard::TakesInput() const {
    return _buttonEnable && !_onlyCardBack && !_onlyViewer && !_destroyReady && !_forceLock;
}

bool UISkillCard::BeginPress() {
    if (!TakesInput() || _otherCardPress) return false;
    // Immediate, so that the other cards refuse presses before the next one can arrive.
    SendMessageImmediate(Event_Battle_SkillCardPress, this);
    _cardInfoShowCheck = _press = true;
    _cardInfoShowCheckSecond = 0;
    _moveSelection = false;
    _moveSelectionBeginePosX = Input::GetPointerPosition().x;
    return true;
}

bool UISkillCard::EndPress() {
    // Another card is being held, so no press began here. A release sent now would free the other
    // cards while that one is still down.
    if (_otherCardPress) return false;
    SendMessage(Call_Battle_HideCardInfo);
    SendMessageImmediate(Event_Battle_SkillCardRelease, this);

    // With the finger still down, the press has been taken away.
    const bool tapped = _cardInfoShowCheck && !_moveSelection && !_lock && TakesInput() && !Input::IsPointerHeld();
    _press = _moveSelection = _cardInfoShowCheck = false;
    if (tapped) Stop();
    return tapped;
}

void UISkillCard::OnFrame() {
    if (_onlyViewer) return;
    if (_pressCheck) {
        _pressDelay += Time::GetDelta(Clock::Real);
        // The hold timer starts after this delay, so the info opens after about 0.1 + 0.3 = 0.4
        // seconds. A release within the delay can still be a tap, because BeginPress has already
        // set `_cardInfoShowCheck`.
        if (_pressDelay <= MoveStartDelay) return;
        _pressCheck = false;
    }
    CheckDrag();
    CheckHold();
}

// On a screen 1920 wide the limit is 57.6, so 57 pixels can still be a tap and 58 begin a drag.
// Vertical movement does not count. `_moveSelection` then keeps the messages from being sent again
// and the release from being a tap.
void UISkillCard::CheckDrag() {
    if (!_press || _moveSelection || _forceLock) return;
    const float travel = std::abs(Input::GetPointerPosition().x - _moveSelectionBeginePosX);
    if (travel / Display::GetSize().x <= MoveSelectionMoveXCheck) return;

    SendMessage(Call_Audio_PlayFX, Audio::ingame_card_move);
    SendMessageImmediate(Event_Battle_BeginCardMove, this);
    GetTransform()->SetLocalScale(Vector3{1, 1, 1} * BigScale);
    GetGameObject()->MoveToLast();
    _moveSelection = true;
}

void UISkillCard::CheckHold() {
    if (!_cardInfoShowCheck || _infoLock) return;
    _cardInfoShowCheckSecond += Time::GetDelta(Clock::Real);
    if (_cardInfoShowCheckSecond <= CardInfoShowDelay) return;
    // Sends the message once for each press, and stops the release from counting as a tap.
    _cardInfoShowCheck = false;
    SendMessage(Call_Battle_ShowCardInfo, CardData);
}
