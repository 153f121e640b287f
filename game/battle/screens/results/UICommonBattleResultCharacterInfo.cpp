/*
 * Fills the cards of a team on a result screen. The team's component walks its cards by position
 * and gives each one either the values of a member or a blank. A card then sets its figure, the
 * experience gained and the level. If the state from before the battle has arrived by then, the
 * level grows from it; otherwise the values passed in are shown at once. When a voice message
 * names the card's character, its megaphone appears after a short delay.
 */
#include "game/battle/screens/results/UICommonBattleResultCharacterInfo.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/battle/messages/Msg_BattleResultPreInfos.h"
#include "game/battle/screens/results/ResultPanels.h"
#include "game/content/audio/Audio.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/player/teams/Data_Team_Characters.h"
#include "game/ui/controls/UIProgressBarBase.h"
#include "game/ui/figures/UICommonSDImage.h"

using enum MessageID;

namespace {

constexpr float MegaphoneDelay = 0.5f;

} // namespace

void UICommonBattleResultCharacterInfo::AwakeImpl() {
    MessageListener::AwakeImpl();
    for (const Ref<GameObject>& part : {Megaphone, LevelUpFx1, LevelUpFx2}) part->SetActive(false);
}

void UICommonBattleResultCharacterInfo::AddMessageListener() {
    MessageListener::AddMessageListener();
    AddListener({Event_Battle_ResultPreInfo, Event_Battle_EndVoice});
}

void UICommonBattleResultCharacterInfo::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    MessageListener::OnMessage(msgID, sender, data);
    // Only stored here. The growth is started from Set alone, so this message has to arrive before
    // the card is filled for the level to be animated.
    if (msgID == Event_Battle_ResultPreInfo) _preInfos = data.As<Msg_BattleResultPreInfos>();
    if (msgID != Event_Battle_EndVoice) return;
    // The speaker is matched by the id that Set has stored, so each card hears every voice message
    // but only the one holding that character reacts. Data that yields no character is passed
    // over.
    if (const auto speaker = data.As<Data_Character>(); speaker && speaker->ID() == _zovurariID)
        After(this, MegaphoneDelay, Clock::Real, [this] { Megaphone->SetActive(true); });
}

void UICommonBattleResultCharacterInfo::Set(int id, int level, int acquiredExp, const String& sdResourceName,
                                            const String& sdSubResourceName1, const String& sdSubResourceName2,
                                            float expRate, bool win) {
    // An earlier SetBlank may have switched the card off.
    GetGameObject()->SetActive(true);
    // Must be stored before ShowGrowth runs, which looks up the character's earlier state by this
    // id.
    _zovurariID = id;
    ExpInfo->SetText(Format("+{0}", acquiredExp));
    CharacterImage->SetSDCharacter(Index, sdResourceName, sdSubResourceName1, sdSubResourceName2);
    CharacterImage->SetAnimation(win ? "Win" : "Lose", false);
    // Once the growth is running, it owns the label and the bar. Writing the final values as well
    // would overwrite its starting point.
    if (ShowGrowth()) return;
    Level->SetText(FormatValue(level));
    ExpBar->SetValue(expRate);
}

bool UICommonBattleResultCharacterInfo::ShowGrowth() {
    if (!_preInfos) return false;
    const auto before =
        _preInfos->ZovurariInfos.Find([this](const auto& info) { return info->CurrentData->ID() == _zovurariID; });
    if (!before) return false;

    // CurrentData carries the state after the battle, while the record's own Level and ExpRate
    // keep the one before it. A character that went from level 4 at 0.8 to level 5 at 0.1 is
    // animated between those two pairs.
    const Ref<Data_Character_Zovurari> now = before->CurrentData;
    // Experience without a new level moves the bar but plays no sound.
    if (now->Level != before->Level) SendMessage(Call_Audio_PlayFX, Audio::ui_effect_up_level);
    AnimateLevel(Level, ExpBar, {before->Level, before->ExpRate}, {now->Level, now->ExpRate()},
                 {this, [this] {
                      LevelUpFx1->SetActive(true);
                      LevelUpFx2->SetActive(true);
                  }});
    return true;
}

void UICommonBattleResultCharacterInfo::SetBlank() {
    GetGameObject()->SetActive(false);
}

void UICommonBattleResultCharacterInfos::SetTeam(const Ref<Data_Team_Characters>& team, int acquiredExp, bool win) {
    const List<Ref<Data_Character_Zovurari>> members = team->Zovuraris();
    // The cards set the range, not the members: with five cards and three members, positions 3 and
    // 4 are blanked, and a member beyond the last card is not shown. An empty place within the
    // team blanks its card too.
    for (int index = 0; index < CharacterInfos.Count(); ++index) {
        if (const auto member = members.HasIndex(index) ? members[index] : nullptr)
            Set(index, member->ID(), member->Level, acquiredExp, member->SDResourceName(), member->SDSubResourceName1(),
                member->SDSubResourceName2(), member->ExpRate(), win);
        else SetBlank(index);
    }
}

void UICommonBattleResultCharacterInfos::Set(int index, int id, int level, int acquiredExp,
                                             const String& sdResourceName, const String& sdSubResourceName1,
                                             const String& sdSubResourceName2, float expRate, bool win) {
    if (!CharacterInfos.HasIndex(index)) return;
    CharacterInfos[index]->Set(id, level, acquiredExp, sdResourceName, sdSubResourceName1, sdSubResourceName2, expRate,
                               win);
}

void UICommonBattleResultCharacterInfos::SetBlank(int index) {
    if (CharacterInfos.HasIndex(index)) CharacterInfos[index]->SetBlank();
}
