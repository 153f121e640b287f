/*
 * Switches registered objects off and on again as black screen requests come and go. The component
 * reduces each request to hidden or shown and acts only when that changes. Each entry remembers
 * whether its object was active, so showing restores that state instead of turning everything on.
 * The state must be noted before the object is hidden.
 */
#include "game/battle/presentation/stage/BattleObjectAlphaByBlackScreen.h"

#include "game/battle/messages/PresentationMessages.h"

using AlphaObject = BattleObjectAlphaByBlackScreen::AlphaObject;
using AlphaGameObject = BattleObjectAlphaByBlackScreen::AlphaGameObject;

AlphaObject::AlphaObject(const Ref<GameObject>& owner) : _owner(owner) {}

void AlphaObject::UpdateDefalutAlpha() {
    // While hidden, the target is inactive because of this class, and noting that would lose the
    // state to restore.
    if (_end) UpdateDefalutAlphaImpl();
}

void AlphaObject::DoFadeOut(float duration) {
    _end = false;
    OnFadeOutStart();
}

void AlphaObject::DoFadeIn(float duration) {
    // Restores only what was hidden, so a repeated call changes nothing.
    if (!_end) OnFadeInComplete();
    _end = true;
}

void AlphaObject::UpdateDefalutAlphaImpl() {}
void AlphaObject::OnFadeOutStart() {}
void AlphaObject::OnFadeInStart() {}
void AlphaObject::DoFadeOutUpdate() {}
void AlphaObject::DoFadeInUpdate() {}
void AlphaObject::OnFadeOutComplete() {}
void AlphaObject::OnFadeInComplete() {}

AlphaGameObject::AlphaGameObject(const Ref<GameObject>& owner, const Ref<GameObject>& target)
    : AlphaObject(owner), Target(target), _defalutValue(target && target->IsActive()) {}

void AlphaGameObject::UpdateDefalutAlphaImpl() {
    if (Target) _defalutValue = Target->IsActive();
}

void AlphaGameObject::OnFadeOutStart() {
    if (Target) Target->SetActive(false);
}

void AlphaGameObject::OnFadeInComplete() {
    // An object that was already off before the hiding stays off.
    if (Target) Target->SetActive(_defalutValue);
}

void BattleObjectAlphaByBlackScreen::AddRenderObject(const Ref<GameObject>& target) {
    // An object added while the others are hidden stays visible until the next hiding.
    _alphaObjectList.Add(New<AlphaGameObject>(GetGameObject(), target));
}

void BattleObjectAlphaByBlackScreen::RemoveRenderObject(const Ref<GameObject>& target) {
    _alphaObjectList.Remove(_alphaObjectList.Find(
        [&](const Ref<AlphaObject>& entry) { return entry.As<AlphaGameObject>()->Target == target; }));
}

void BattleObjectAlphaByBlackScreen::SetEnable(bool enable) {
    _enable = enable;
    if (enable) _hide = false;
}

void BattleObjectAlphaByBlackScreen::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({MessageID::Call_Battle_ShowBlackScreen, MessageID::Call_Battle_HideBlackScreen});
}

void BattleObjectAlphaByBlackScreen::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    const auto request = data.As<Msg_BattleBlackScreen>();
    if (!_enable || !request) return;
    // A request whose `CheckDic` contains the owner counts as showing, so it also brings back an
    // owner hidden earlier.
    const bool hide =
        msgID == MessageID::Call_Battle_ShowBlackScreen && !request->CheckDic.ContainsKey(GetGameObject());
    // Repeated requests of the same kind end here.
    if (hide == _hide) return;
    _hide = hide;
    if (hide) HideAll(request->Duration);
    else ShowAll();
}

void BattleObjectAlphaByBlackScreen::HideAll(float duration) {
    for (const Ref<AlphaObject>& entry : _alphaObjectList) {
        // Has to precede the fade out, after which the entry counts as hidden and would keep an
        // outdated state.
        entry->UpdateDefalutAlpha();
        entry->DoFadeOut(duration);
    }
}

void BattleObjectAlphaByBlackScreen::ShowAll() {
    for (const Ref<AlphaObject>& entry : _alphaObjectList) entry->DoFadeIn(0);
}
