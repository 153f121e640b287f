/*
 * Plays the ceremony that reveals whether an enhancement, an enchant or a rune study succeeded.
 * The two Open methods pack the outcome into a verdict and open the popup with it; Play locks the
 * input and starts the animations, and the end of the result animation leads to ShowPop, which
 * shows the outcome, unlocks the input and announces the end. _currentData is set from Play until
 * that announcement, so it also tells whether the end is still owed.
 */
#include "game/screens/characters/equipment/UIEnhanceDirection.h"

#include "engine/anim/Skeleton.h"
#include "engine/anim/TrackEntry.h"
#include "engine/ui/Label.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/player/characters/Data_Affiliation_Rune.h"
#include "game/player/characters/Data_Equipment.h"
#include "game/screens/characters/equipment/EquipmentTab.h"
#include "game/screens/workshop/runes/UIWorkshopAffiliationRune.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

namespace {

struct Ceremony {
    const char* skin;
    const char* success;
    const char* failure;
};

// By `Msg_EnhanceDirection::Type`.
constexpr Ceremony Ceremonies[] = {
    {UIEnhanceDirection::Skin_Equipment, "ui_enhance_succeed", "ui_enhance_failed"},
    {UIEnhanceDirection::Skin_Enchant, "ui_enchant_succeed", "ui_enchant_failed"},
    {UIEnhanceDirection::Skin_Affiliation, "ui_runestudy_succeed", "ui_runestudy_failed"},
};

// A type outside the table gives null. The callers then leave out skin, subject and texts, but the
// animation and the closing messages still run, so the input does not stay locked.
const Ceremony* CeremonyOf(const Msg_EnhanceDirection& verdict) {
    const size_t index = size_t(verdict.EnhanceType);
    return index < std::size(Ceremonies) ? &Ceremonies[index] : nullptr;
}

// Reads the one subject that belongs to the type, so that field of the verdict must be filled.
String NameOfSubject(const Msg_EnhanceDirection& verdict) {
    if (verdict.EnhanceType != Msg_EnhanceDirection::Type::AffiliationRune) return verdict.Equipment->Name();
    return UIWorkshopAffiliationRune::Describe(verdict.AffiliationRune);
}

void Present(const Ref<Msg_EnhanceDirection>& verdict, Msg_EnhanceDirection::Type type, bool succeed) {
    verdict->EnhanceType = type;
    verdict->Succeed = succeed;
    OpenPopup(WindowUIName::EnhanceDirection, {{Call_EnhanceDirection_Play, verdict}}, Timing::AtOnce);
}

} // namespace

// For the types whose subject is a piece of equipment; a rune has to go through OpenForRune, as
// only that fills AffiliationRune.
void UIEnhanceDirection::Open(Msg_EnhanceDirection::Type type, const Ref<Data_Equipment>& equipment, bool succeed) {
    const auto verdict = New<Msg_EnhanceDirection>();
    verdict->Equipment = equipment;
    Present(verdict, type, succeed);
}

void UIEnhanceDirection::OpenForRune(const Ref<Data_Affiliation_Rune>& rune, bool succeed) {
    const auto verdict = New<Msg_EnhanceDirection>();
    verdict->AffiliationRune = rune;
    Present(verdict, Msg_EnhanceDirection::Type::AffiliationRune, succeed);
}

void UIEnhanceDirection::OnDestroyImpl() {
    MessageListener::OnDestroyImpl();
    // If the popup goes away before ShowPop has finished, the end is still announced. A
    // MaterialChoice that is waiting for the result would otherwise stay in that state.
    if (_currentData) SendMessage(Event_EnhanceDirection_End);
}

void UIEnhanceDirection::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener(Call_EnhanceDirection_Play);
}

void UIEnhanceDirection::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    if (const auto verdict = data.As<Msg_EnhanceDirection>()) Play(verdict);
}

void UIEnhanceDirection::Play(const Ref<Msg_EnhanceDirection>& verdict) {
    SendMessageImmediate(Call_InputEvent_Lock);
    // Must be set before ShowSubject, which reads the verdict from here.
    _currentData = verdict;
    const Ceremony* ceremony = CeremonyOf(*verdict);
    for (const Ref<Skeleton>& layer : {Front, Back}) {
        // TrackEntryDelegate_Complete switches both layers off, so they are switched on again for
        // each showing.
        layer->GetGameObject()->SetActive(true);
        if (ceremony) layer->SetSkin(ceremony->skin);
    }
    if (ceremony) ShowSubject(DirectionEquipmentSlot, DirectionAffiliationRune, true);

    Front->Completed.Add(this, &UIEnhanceDirection::TrackEntryDelegate_Complete);
    (verdict->Succeed ? Front : Back)->Play(Animation_Idle);
    // The result plays on Front in either case, because only Front's completion is listened to; on
    // a failure just the idle animation moves to Back.
    Front->Queue(verdict->Succeed ? Animation_Succeed : Animation_Fail);
}

// Used twice, with the ceremony's own slot and rune and then with those of the result. The flag
// matters to a rune only: it is true throughout the ceremony, whatever the verdict, and at the
// result only after a failure.
void UIEnhanceDirection::ShowSubject(const Ref<UICharacterInfo_Equipment_Slot>& slot,
                                     const Ref<UIWorkshopAffiliationRune>& rune, bool forceNormalSprite) {
    const bool isRune = _currentData->EnhanceType == Msg_EnhanceDirection::Type::AffiliationRune;
    slot->GetGameObject()->SetActive(!isRune);
    rune->GetGameObject()->SetActive(isRune);
    if (isRune) rune->Set(_currentData->AffiliationRune, forceNormalSprite);
    else slot->SetInfo(_currentData->Equipment);
}

void UIEnhanceDirection::TrackEntryDelegate_Complete(const Ref<TrackEntry>& trackEntry) {
    // The idle animation also reports its completion, and reacting to that would show the result
    // too early.
    if (trackEntry->GetName() != Animation_Succeed && trackEntry->GetName() != Animation_Fail) return;
    for (const auto& part : List<Ref<Component>>{DirectionEquipmentSlot, DirectionAffiliationRune, Back, Front})
        part->GetGameObject()->SetActive(false);
    Popup->SetActive(true);
    Start(ShowPop());
}

Task UIEnhanceDirection::ShowPop() {
    co_await NextFrame();
    // The verdict may be gone after the frame's wait; then there is nothing left to show or
    // announce.
    if (!_currentData) co_return;
    const bool succeed = _currentData->Succeed;
    if (const Ceremony* ceremony = CeremonyOf(*_currentData)) {
        ShowSubject(EquipmentSlot, AffiliationRune, !succeed);
        ItemName->SetText(NameOfSubject(*_currentData));
        ResultText->SetText(TextManager::GetText(succeed ? ceremony->success : ceremony->failure));
    }
    (succeed ? SucceedFx : FailFx)->SetActive(true);
    SendMessageImmediate(Call_Audio_PlayFX, succeed ? Audio::ui_effect_upgrade_success : Audio::ui_effect_upgrade_fail);
    // Cleared before the end is sent, so that OnDestroyImpl does not announce it a second time.
    _currentData = nullptr;
    // Releases the lock that Play has set, ahead of the news that lets the other parts redraw.
    SendMessage(Call_InputEvent_Unlock);
    SendMessage(Event_EnhanceDirection_End);
}
