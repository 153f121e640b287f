/*
 * Previews the next rebirth of the current character and sends the request for it. The button only
 * broadcasts a message; the page answers it with a packet for its own current character, and the
 * result popup is then handed that character. Stat values are worked out from the character's
 * table row and the step row for its grade, in static helpers that the result screens and the
 * ladder popup can use without a page.
 */
#include "game/screens/characters/upgrade/RebirthTab.h"

#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/player/characters/RatedShare.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

// Ties a stat to the columns of its base value and its rate by member pointers, so that one loop
// can work out all the rows below.
struct RaisedStat {
    Type_Attribution stat;
    int Table_Character::* base;
    int Table_Breaking_limits::* rate;
};

constexpr RaisedStat RaisedStats[] = {
    {Type_Attribution::Attack, &Table_Character::attack, &Table_Breaking_limits::attack_up},
    {Type_Attribution::Physics_Defence, &Table_Character::defence, &Table_Breaking_limits::defence_up},
    {Type_Attribution::Magic_Defence, &Table_Character::magic_defence, &Table_Breaking_limits::magic_defence_up},
    {Type_Attribution::HP, &Table_Character::hp, &Table_Breaking_limits::hp_up},
    {Type_Attribution::Critical, &Table_Character::critical, &Table_Breaking_limits::critical_up},
};

// The rate is taken from the bare base, not from the value after the step before, while flat
// bonuses add up over the steps. A base of 1000 with a share of 100 and bonuses of 50 gives 1150.
// Without a step the base comes back unchanged.
int ValueAt(const Ref<Table_Breaking_limits>& step, const Table_Character& character, const RaisedStat& raised) {
    const int base = character.*raised.base;
    if (!step) return base;
    return base + RatedShare((*step).*raised.rate, base) +
           UICharacterInfo_Upgrade_Rebirth::GetBonusStat(step->rebirth_grade, step->char_grade, raised.stat);
}

} // namespace

void UICharacterInfo_Upgrade_RebirthStat::Set(Type_Attribution Attribution, int prevStatValue, int nextStatValue) {
    ShowSprite(StatIcon, SpriteOfStep(StatIcons, int(Attribution)));
    StatName->SetText(GameUtil::GetStatName(Attribution));
    PrevStatValue->SetText(GameUtil::ToStatValueString(Attribution, prevStatValue, true));
    NextStatValue->SetText(GameUtil::ToStatValueString(Attribution, nextStatValue, true));
}

int UICharacterInfo_Upgrade_Rebirth::GetBonusStat(int checkRebirth, int checkGrade, Type_Attribution checkAttribution) {
    int bonus = 0;
    // Rows of 10 at rebirth 1 and 20 at rebirth 3 for the same stat give 10 when asked for rebirth
    // 2, and 30 for rebirth 3.
    for (const auto& step : Table_Manager::Instance()->GetDataList(&Table_Breaking_limits::char_grade, checkGrade))
        if (step->rebirth_grade <= checkRebirth && step->attribution == int(checkAttribution))
            bonus += step->attribution_value;
    return bonus;
}

Ref<Table_Breaking_limits> UICharacterInfo_Upgrade_Rebirth::FindStep(const Ref<Data_Character_Zovurari>& character,
                                                                     int rebirth) {
    return Table_Manager::Instance()->FindData<Table_Breaking_limits>([&](const auto& step) {
        return step->char_grade == int(character->Grade()) && step->rebirth_grade == rebirth;
    });
}

String UICharacterInfo_Upgrade_Rebirth::DescribeStep(const Ref<Table_Breaking_limits>& step) {
    if (!step) return "";
    // The inner Format builds the text key, such as ui_rebirth_open_ability_2 for rebirth_grade 2;
    // the outer one puts the bonus into the text found under it.
    return Format(TextManager::GetText(Format("ui_rebirth_open_ability_{0}", step->rebirth_grade)),
                  GameUtil::ToStatValueString(Type_Attribution(step->attribution), step->attribution_value, false));
}

void UICharacterInfo_Upgrade_Rebirth::ShowStats(const List<Ref<UICharacterInfo_Upgrade_RebirthStat>>& lines,
                                                const Ref<Data_Character_Zovurari>& character, int rebirth) {
    // For the first rebirth this looks for step 0; if no row is found, ValueAt falls back to the
    // base.
    const auto before = FindStep(character, rebirth - 1);
    const auto after = FindStep(character, rebirth);
    if (!after) return;
    const Table_Character& row = *character->TableData;
    for (int line = 0; const RaisedStat& raised : RaisedStats)
        lines[line++]->Set(raised.stat, ValueAt(before, row, raised), ValueAt(after, row, raised));
}

void UICharacterInfo_Upgrade_Rebirth::AddMessageListener() {
    UpgradeTab::AddMessageListener();
    AddListener({Event_CharacterInfo_Updage_Click_Rebirth, Event_TextManager_ChangedLanguage});
}

void UICharacterInfo_Upgrade_Rebirth::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UpgradeTab::OnMessage(msgID, sender, data);
    // UpdateInfo and the packet both dereference the character, so messages that come before one
    // is set end here.
    if (!_currentZovurari) return;
    if (msgID == Event_CharacterInfo_Updage_Click_Rebirth)
        Request(New<Network::Packet_HeroRebirth>(_currentZovurari->ID()),
                WindowUIName::CharacterInfo_Upgrade_RebirthResult,
                Event_CharacterInfo_Updage_RebirthResult_ZovurariInfo);
    if (msgID == Event_TextManager_ChangedLanguage) UpdateInfo();
}

void UICharacterInfo_Upgrade_Rebirth::UpdateInfo() {
    const Data_Character_Zovurari& character = *_currentZovurari;
    Normal->SetActive(!character.IsMaxRebirth());
    Max->SetActive(character.IsMaxRebirth());
    // After the last rebirth there is no next step to preview, so the stats and texts are left
    // alone.
    if (character.IsMaxRebirth()) return ShowPortrait(MaxCharacter, character);

    ShowPortrait(PreCharacter, character);
    // The same character with one rebirth more: at Rebirth 2 this slot shows 3.
    NextCharacter->Set(character.Level, int(character.Grade()), character.Awaken, character.Rebirth + 1,
                       character.ResourceKey(), false);
    Material->Set(ID_Currency::ZovurariAvatar, character.ID(), 0);
    MaterialCount->Set(NeedCount, character.Avatar);
    ShowStats(Stats, _currentZovurari, character.Rebirth + 1);
    UpdateTexts();
}

void UICharacterInfo_Upgrade_Rebirth::UpdateTexts() {
    const auto next = FindStep(_currentZovurari, _currentZovurari->Rebirth + 1);
    // A row whose attribution is 0 hides the box, as does a missing row, for which DescribeStep
    // gives an empty text.
    RebirthNoticeBox->SetActive(next && next->attribution != 0);
    RebirthNotice->SetText(DescribeStep(next));
}

void UICharacterInfo_Upgrade_Button_Rebirth::UpdateInfo() {
    // This object is also the lock of the button: OnClickImpl reads its active state instead of
    // counting the copies again.
    Disable->SetActive(_currentZovurari->Avatar < UICharacterInfo_Upgrade_Rebirth::NeedCount);
}

void UICharacterInfo_Upgrade_Button_Rebirth::OnClickImpl() {
    if (_currentZovurari && !Disable->IsActive())
        SendMessage(Event_CharacterInfo_Updage_Click_Rebirth, _currentZovurari);
}

void UICharacterInfo_Upgrade_Rebirth_Button_Info::OnClickImpl() {
    if (!_currentZovurari) return;
    OpenPopup(WindowUIName::CharacterInfo_RebirthInfo, {{Event_CharacterInfo_RebirthInfo, _currentZovurari}});
}
