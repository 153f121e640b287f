/*
 * Shows one character: `Open` hands it over with the screen, and `OnCharacter` then redraws its
 * name, marks and pictures. The pictures come from two delayed calls, which the next character
 * stops and starts anew. A level-up message plays two pooled effects, and a change of character
 * clears them.
 */
#include "game/screens/characters/info/UICharacterInfo.h"

#include "engine/files/Resources.h"
#include "engine/ui/Label.h"
#include "game/content/ObjectSpawnPool.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/ui/figures/UICommonIllustImage.h"
#include "game/ui/figures/UICommonSDImage.h"
#include "game/ui/navigation/ScreenTabs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

void UICharacterInfo::Open(const Ref<Data_Character_Zovurari>& character) {
    OpenScreen(WindowUIName::CharacterInfo, {{Event_CharacterInfo_ZovurariData, character}});
}

void UICharacterInfo::AddMessageListener() {
    CharacterView::AddMessageListener();
    AddListener(Event_CharacterInfo_ZovurariDataLevelUp);
}

void UICharacterInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CharacterView::OnMessage(msgID, sender, data);
    if (msgID != Event_CharacterInfo_ZovurariDataLevelUp) return;
    LevelUpFxPool->DespawnAll(); // of a level that has just been gained
    PlayLevelUpFx(LevelUpFxName_Back, LevelUpEffect1);
    PlayLevelUpFx(LevelUpFxName_Front, LevelUpEffect2);
}

List<MessageID> UICharacterInfo::CharacterMessages() const {
    return {Event_CharacterInfo_ZovurariData};
}

void UICharacterInfo::OnCharacter() {
    ClearNewMark(*_currentZovurari);
    SendMessageImmediate(Call_Info_SetCharcterSkillValue, _currentZovurari);
    SetBaseInfo();
    UpdateInfo();
    // Effects still playing belong to the character shown before.
    LevelUpFxPool->DespawnAll();
    // `std::exchange` returns the old value, false for the first character only. So the Stat page
    // is asked for once, and paging to other characters leaves the chosen page open.
    if (!std::exchange(_tabOpened, true)) SendMessage(Event_CharacterInfo_ChangedTap, UICharacterInfoTap_Tap::Stat);
    GameAnalyticsManager::Instance()->CharacterInfoID = _currentZovurari->ID();
}

void UICharacterInfo::SetBaseInfo() {
    Name->SetText(_currentZovurari->Name());
    ShowSD();
    ShowIllust();
}

void UICharacterInfo::UpdateInfo() {
    ShowGradeMark(Grade, GradeMarkSprites, *_currentZovurari);
    ShowAwakenMark(AwakeMark, AwakeSprites, *_currentZovurari);
    ShowStars(Rebirth, _currentZovurari->Rebirth);
}

void UICharacterInfo::ShowSD() {
    // Stopping comes first, so that one call at most is waiting. If B follows A after 0.1 s, A's
    // call, due at 0.3 s, is dropped and B's runs at 0.4 s.
    _sdTween.Stop();
    CommonSDImage->RemoveSDCharacter();
    _sdTween = After(this, ShowDelay_SD, Clock::Real, [this] {
        // Read when the call runs, not when it was set up, so it is the character held at that
        // moment.
        CommonSDImage->SetSDCharacter(0, _currentZovurari->SDResourceName(), _currentZovurari->SDSubResourceName1(),
                                      _currentZovurari->SDSubResourceName2());
    });
}

void UICharacterInfo::ShowIllust() {
    Illust->RemoveSpine();
    Illust->GetGameObject()->SetActive(false);
    // Comes after `RemoveSpine`, so that the old picture no longer counts as used on its account.
    Resources::ReleaseUnused();
    _illustTween.Stop();
    _illustTween = After(this, ShowDelay_Illust, Clock::Real, [this] {
        Illust->GetGameObject()->SetActive(true);
        Illust->SetIllustraion(_currentZovurari->ResourceKey(), false, false, false);
        // Starts invisible, or the picture would flash before its fade. With 0.2 s of waiting and
        // 0.2 s of fading it is fully visible 0.4 s after the change.
        Illust->SetAlpha(0);
        Illust->SetAlphaByTween(1, IllustFadeInDuration, Ease::Linear);
    });
}

void UICharacterInfo::PlayLevelUpFx(const String& name, const Ref<GameObject>& anchor) {
    const Ref<GameObject> effect = LevelUpFxPool->Spawn(name);
    // A pool that gives nothing costs only the effect; the level-up goes on.
    if (!effect) return;
    effect->SetParent(anchor);
    LevelUpFxPool->Despawn(effect, LevelUpFxDuration);
}
