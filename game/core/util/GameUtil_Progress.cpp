/*
 * Answers questions about progress from table rows: whether a content is open, what a first visit
 * should bring up, which level a guild has reached and which bonus a house page gives. A missing
 * row leads to a fallback such as false, zero or an empty text. The lookups only read, while
 * CheckAndGoTutorial also marks the visit and sends messages that open a tutorial or a help page.
 */
#include "game/core/GameUtil.h"

#include "game/core/TextManager.h"
#include "game/core/bus/MessageManager.h"
#include "game/core/messages/Msg_DeliveryData.h"
#include "game/player/Data_User.h"
#include "game/player/TutorialDataManager.h"
#include "game/player/world/Data_Stage.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/GuideTables.h"
#include "game/tables/GuildTables.h"
#include "game/tables/HouseTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Limit = Type_ContentOpenLimit;

// The id is set before the push and start messages go out, so a listener that turns to
// TutorialDataManager during them meets this tutorial. The input lock is taken first and is not
// released here.
void StartTutorial(int id) {
    MessageManager::SendMessageImmediate(MessageID::Call_InputEvent_Lock);
    TutorialDataManager::Instance()->Set(id);
    MessageManager::SendMessageImmediate(MessageID::Call_UI_Push_Tutorial);
    MessageManager::SendMessageImmediate(MessageID::Call_Tutorial_TutorialStart);
}

void ShowHelp(int page) {
    MessageManager::SendMessageImmediate(MessageID::Call_UI_Push_Popup, "UIHelp");
    // The page number follows in a second message, because the tab change is meant for the popup
    // that the first one pushes.
    MessageManager::SendMessageImmediate(MessageID::Call_UI_MessageAfterPush,
                                         New<Msg_DeliveryData>(MessageID::Event_Help_Tab_Change, page));
}

// Both the affiliation and the page must match. The two bonus getters share this search, so the
// kind of stat and its value come from the same row.
Ref<Table_House_step_bonus> FindPageBonus(Type_Affiliation affiliation, int page) {
    return Table_Manager::Instance()->FindData<Table_House_step_bonus>(
        [&](const auto& row) { return row->affiliation == int(affiliation) && row->page_number == page; });
}

} // namespace

// The meaning of limit_value depends on limit_type: a least user level, or the id of a stage that
// must be cleared. With an account limit of 10, level 10 opens the content and level 9 does not. A
// content without a row, or with another limit type, stays closed.
bool GameUtil::IsEnableCondtents(Type_Contents condtent, const Ref<Data_User>& userData) {
    const auto row = Table_Manager::Instance()->GetData<Table_Contents_open_info>(int(condtent));
    if (!row) return false;
    if (Limit(row->limit_type) == Limit::Account) return userData->Level >= row->limit_value;
    if (Limit(row->limit_type) != Limit::Stage) return false;
    const Ref<Data_Stage> stage = userData->GetStageData(row->limit_value);
    // A stage for which the user has no data counts as not cleared.
    return stage && stage->IsCleared();
}

String GameUtil::GetTextCondtentLockNotice(Type_Contents condtent) {
    const auto row = Table_Manager::Instance()->GetData<Table_Contents_open_info>(int(condtent));
    return row ? TextManager::GetText(row->limit_string) : "";
}

// Gives true only if a tutorial or a help page was started, and does so at most once per mark.
bool GameUtil::CheckAndGoTutorial(int tutorialID) {
    const Ref<TutorialDataManager> tutorials = TutorialDataManager::Instance();
    if (tutorials->IsCompleteEnterTutorial(tutorialID)) return false;
    // The mark is set before the row is read, so an entry with nothing to show is marked too.
    tutorials->SetEnterTutorial(tutorialID);

    const auto row = Table_Manager::Instance()->GetData<Table_Contents_enter_info>(tutorialID);
    if (!row) return false;
    // A tutorial takes precedence when the row names both a tutorial and a help page.
    if (row->enter_tutorial_id > 0) StartTutorial(row->enter_tutorial_id);
    else if (row->tooltip_id > 0) ShowHelp(row->tooltip_id);
    else return false;
    return true;
}

// Needs the rows in ascending order, as it stops at the first total above the given one. A row's
// total is where its level ends: with totals of 100, 300 and 600 for levels 1 to 3, 299 is level 2
// and 300 is level 3. Beyond the last total the last level stays.
int GameUtil::GuildMaxExpToGuildLevel(int guildTotalExp) {
    int level = 0;
    for (const auto& row : Table_Manager::Instance()->GetDataList<Table_Guild_exp>()) {
        level = row->level;
        if (row->guild_total_exp > guildTotalExp) break;
    }
    return level;
}

// The total of the level below is where the given level begins. Without such a row, as below the
// first level, it is 0.
int GameUtil::GetPreGuildLevelTotalExp(int guildLevel) {
    const auto row = Table_Manager::Instance()->GetData<Table_Guild_exp>(guildLevel - 1);
    return row ? row->guild_total_exp : 0;
}

Type_Attribution GameUtil::GetBonusStatByPage(Type_Affiliation affiliationType, int page) {
    const auto row = FindPageBonus(affiliationType, page);
    return row ? Type_Attribution(row->attribution) : Type_Attribution::None;
}

int GameUtil::GetBonusStatValueByPage(Type_Affiliation affiliationType, int page) {
    const auto row = FindPageBonus(affiliationType, page);
    return row ? row->addition_value : 0;
}

int GameUtil::GetAwakeFromEnableAbility(Type_OpenAbility_Awake type) {
    // Searches by the open_ability column instead of the row's key; 0 means that no advancement
    // opens the ability.
    const auto row = Table_Manager::Instance()->GetData(&Table_Advancement::open_ability, int(type));
    return row ? row->advancement_id : 0;
}
