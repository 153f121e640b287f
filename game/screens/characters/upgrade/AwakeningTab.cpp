/*
 * Shows what a character's next awakening brings and costs, and has it carried out. The button
 * checks the level, the items and the gold, then sends a click message; UICharacterInfo_Upgrade
 * answers it with the network request and explains newly opened content once the result window is
 * gone. The price panel and the button both get their needs from NextCostOf and NeedsOf, so they
 * agree on the price.
 */
#include "game/screens/characters/upgrade/AwakeningTab.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "engine/ui/Label.h"
#include "game/core/GameUtil.h"
#include "game/core/Identifiers.h"
#include "game/core/SaveManager.h"
#include "game/core/TextManager.h"
#include "game/net/packets/HeroPackets.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"
#include "game/ui/widgets/CostLabels.h"
#include "game/ui/widgets/UICommonCharacterSlot.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;

namespace {

struct Need {
    int itemID;
    int count;
};

// Null when the table has no row for that awakening, which the callers check.
Ref<Table_Advancement> StepOf(int awaken) {
    return Table_Manager::Instance()->GetData(&Table_Advancement::advancement_id, awaken);
}

Ref<Table_Advancement_cost> NextCostOf(const Data_Character_Zovurari& character) {
    return Table_Manager::Instance()->FindData<Table_Advancement_cost>([&](const auto& row) {
        // The price stands in the row of the present awakening, while its effect stands in the
        // next step: a character at 2 pays by the cost row with advancement_id 2 and gets what
        // StepOf(3) describes.
        return row->grade_id == int(character.Grade()) && row->advancement_id == character.Awaken;
    });
}

List<Need> NeedsOf(const Table_Advancement_cost& cost, const Data_Character_Zovurari& character) {
    // The column holds one main item per affiliation, separated by #. With 11#12#13, affiliation 2
    // gives place 1 and so item 12. A missing or unreadable entry becomes item 0.
    const List<String> mainItems = Strings::Split(cost.need_main_item_id, "#");
    const int place = int(character.AffiliationType()) - 1;
    const int mainItem = mainItems.HasIndex(place) ? Strings::ParseInt(mainItems[place]).value_or(0) : 0;
    // The order is fixed, as UpdateInfo pairs each need with the material slot and value of the
    // same index.
    return {{mainItem, cost.need_main_item_count},
            {ID_Item::AwakeningStone, cost.need_item1},
            {ID_Item::GoddessTears, cost.need_item2},
            {ID_Item::EtherGemstone, cost.need_item3}};
}

} // namespace

void UICharacterInfo_Upgrade::AddMessageListener() {
    UpgradeTab::AddMessageListener();
    AddListener({Event_CharacterInfo_Updage_Click_Awaken, Event_UI_Hidden});
}

void UICharacterInfo_Upgrade::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UpgradeTab::OnMessage(msgID, sender, data);
    if (!_currentZovurari) return;
    if (msgID == Event_CharacterInfo_Updage_Click_Awaken)
        Request(New<Network::Packet_HeroAwake>(_currentZovurari->ID()), WindowUIName::CharacterInfo_Upgrade_AwakeResult,
                Event_CharacterInfo_Updage_AwakenResult_ZovurariInfo);
    // The explanation waits until the result window has been hidden, so the two popups do not
    // overlap.
    if (msgID == Event_UI_Hidden && data.ToString() == WindowUIName::CharacterInfo_Upgrade_AwakeResult)
        ExplainWhatHasOpened();
}

void UICharacterInfo_Upgrade::UpdateInfo() {
    const bool atTheEnd = _currentZovurari->IsMaxAwaken();
    Awaken->SetActive(!atTheEnd);
    MaxAwaken->SetActive(atTheEnd);
    ShowPortrait(atTheEnd ? CharacterSlot2 : CharacterSlot1, *_currentZovurari);
    ShowAwakenMark(AwakenBadge, AwakenSprites, *_currentZovurari);
}

void UICharacterInfo_Upgrade::ExplainWhatHasOpened() {
    const auto step = StepOf(_currentZovurari->Awaken);
    // A tooltip_id of 0 marks a step that has nothing to explain.
    if (!step || step->tooltip_id == 0) return;
    // The key is built from the tooltip and not from the character, so a second character reaching
    // the same step does not bring the popup up again.
    const String key = Format("{0}{1}", SaveManager::Key::CheckOpenContents_Awaken, step->tooltip_id);
    if (SaveManager::GetInt(key) != 0) return;
    OpenPopup(WindowUIName::ContentsUnlock, {{Call_ContentUnlock_SetTooltip, step->tooltip_id}});
    SaveManager::SetInt(key, 1);
}

String UICharacterInfo_Upgrade_Awaken::DescribeStep(int step) {
    // The step is part of the text key: step 3 reads ui_awaken_open_ability_3.
    return TextManager::GetText(Format("ui_awaken_open_ability_{0}", step));
}

void UICharacterInfo_Upgrade_Awaken::AddMessageListener() {
    CharacterView::AddMessageListener();
    AddListener(Event_TextManager_ChangedLanguage);
}

void UICharacterInfo_Upgrade_Awaken::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    CharacterView::OnMessage(msgID, sender, data);
    // The labels hold text already translated, so a change of language has to fetch it again.
    if (msgID == Event_TextManager_ChangedLanguage && _currentZovurari) UpdateInfo();
}

void UICharacterInfo_Upgrade_Awaken::UpdateInfo() {
    const auto current = StepOf(_currentZovurari->Awaken);
    const auto next = StepOf(_currentZovurari->Awaken + 1);
    // If either step has no row, the panel keeps what it showed before.
    if (!_userData || !current || !next) return;
    PrevLevel->SetText(GameUtil::ToLevelText(current->max_level));
    NextLevel->SetText(GameUtil::ToLevelText(next->max_level));
    AwakenNotice->SetText(DescribeStep(next->advancement_id));

    const auto cost = NextCostOf(*_currentZovurari);
    if (!cost) return;
    const List<Need> needs = NeedsOf(*cost, *_currentZovurari);
    // MaterialSlots and MaterialValues each need an entry for all four needs, including those
    // hidden for a count of 0.
    for (int index = 0; index < needs.Count(); ++index) {
        const auto [itemID, count] = needs[index];
        MaterialSlots[index]->Set(ID_Currency::Item, itemID, 0);
        MaterialValues[index]->Set(count, _userData->GetItemCount(itemID));
        MaterialSlots[index]->GetGameObject()->GetParent()->SetActive(count > 0); // with its value
    }
}

void UICharacterInfo_Upgrade_Button_Awaken::UpdateInfo() {
    if (!_userData) return;
    // Awakening is offered only at the level cap; below it the notice takes the place of the
    // normal button.
    const bool atCap = _currentZovurari->IsMaxLevel();
    MaxLevelNotcie->SetActive(!atCap);
    Normal->SetActive(atCap);
    // Cleared before the early return below, so that a lack found for the previous character does
    // not linger.
    Disable->SetActive(false);

    const auto cost = NextCostOf(*_currentZovurari);
    if (!cost) return;
    // Holding exactly the needed count is enough.
    const auto lacks = [&](const Need& need) { return _userData->GetItemCount(need.itemID) < need.count; };
    Disable->SetActive(atCap && NeedsOf(*cost, *_currentZovurari).Exists(lacks));
    GoldValue->SetCost(cost->gold, _userData->Gold);
    GoldBack->Set(cost->gold, _userData->Gold);
}

void UICharacterInfo_Upgrade_Button_Awaken::OnClickImpl() {
    // Level and items are judged by what UpdateInfo last put on the screen, so these objects are
    // state as well as display. Gold is compared afresh below, because a lack of it opens a dialog
    // and does not disable the button.
    if (!_currentZovurari || !_userData || MaxLevelNotcie->IsActive() || Disable->IsActive()) return;
    const auto cost = NextCostOf(*_currentZovurari);
    if (!cost) return;
    if (_userData->Gold < cost->gold) return SendMessageImmediate(Call_Popup_ShowDialog_LackGold);
    // Only announces the click; the packet is sent by UICharacterInfo_Upgrade, which listens for
    // this message.
    SendMessage(Event_CharacterInfo_Updage_Click_Awaken, _currentZovurari);
}

void UICharacterInfo_Upgrade_Awaken_Button_Info::OnClickImpl() {
    if (!_currentZovurari) return;
    OpenPopup(WindowUIName::CharacterInfo_AwakeInfo, {{Event_CharacterInfo_AwakenInfo, _currentZovurari}});
}
