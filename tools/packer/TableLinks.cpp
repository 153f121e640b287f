/*
 * Checks that the ids, text keys and resource names in the cells of the tables lead to something
 * that exists. CheckLinks takes the entries of Links one by one; a Checker finds their columns and
 * goes through the lines. Names of resources are turned into paths and passed to the job as needs,
 * while other values are looked up in sets that are built on first use and kept by target. A value
 * without a match is reported and the check goes on, but a column that the table lacks throws.
 */
#include "tools/packer/TableLinks.h"

#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/Strings.h"
#include "engine/types/Json.h"
#include "game/core/GameDefine.h"
#include "game/core/Identifiers.h"
#include "game/player/resources/Data_BackgroundResource.h"
#include "tools/packer/Reading.h"

namespace Packer {

namespace {

/// The cells of these columns are empty, 0, or values of the target, perhaps several joined by "#".
struct Link {
    // The name of the table, which is also its file name without ".csv" in reports.
    const char* table;
    // One or more names with a space between them; each is checked against the same target.
    const char* columns;
    std::string_view target; // "Table.column", or one of the constants below
    // Left at 0 it adds nothing, as 0 is passed over anyway.
    int withoutRow = 0;      // one more id that needs no row
};

// These constants are told apart by their text, so each must differ from the others and from any
// "Table.column". This one also ends the message about a missing key: "x" is not in the texts.
constexpr char Texts[] = "the texts";

/// The column holds a kind of goods, which tells where the id in the next column belongs.
constexpr char Goods[] = "goods";

// Resources, by their paths. An effect's name ends at a "#", a sound's at a ".".
constexpr char Effects[] = "FX/{}";
// The braces take the name from the cell, so "hit.wav" is looked for as "Audios/hit".
constexpr char Sounds[] = "Audios/{}";

// Portraits. The column holds the figure's key, and the next one its number.
constexpr char Allies[] = "Characters/{0}/potrait_ally_{0}_{1}";
// The key goes in twice and the number once: "bear" with 3 beside it gives
// "Characters/bear/potrait_enemy_bear_3".
constexpr char Enemies[] = "Characters/{0}/potrait_enemy_{0}_{1}";

// It is both the name of the target and the path under resources, without ".json", of the list
// that ReadMaps reads.
constexpr char Maps[] = "Data/BackgroundList";

// Which column an id belongs to, by the kind of goods. The ids of a kind that is not listed here
// are not checked.
const std::map<int, const char*> GoodsTargets = {
    {ID_Currency::Booster, "Repeat_goods.id"},
    {ID_Currency::Box, "Box_item.box_id"},
    {ID_Currency::Item, "Item.id"},
    {ID_Currency::Enchant, "Enchant.id"},
    {ID_Currency::ZovurariPiece, "Character.id"},
    {ID_Currency::ZovurariAvatar, "Character.id"},
    {ID_Currency::Zovurari, "Character.id"},
    {ID_Currency::LobbyBack, "Background_img_info.index"},
};

// A table may have several entries, and a column list may be split over two. An entry whose table
// is not among those given is passed over, but in a given table each named column must exist. For
// goods and portraits only the first column of the pair is named; the one directly to its right is
// read with it.
constexpr Link Links[] = {
    {"Account_rank_reward", "reward_id", "Package_reward.id"},
    {"Account_rank_reward", "reward_name", Texts},
    {"Account_reward", "reward_type", Goods},
    {"Achievement", "reward_type", Goods},
    {"Achievement", "next_id", "Achievement.id"},
    {"Achievement", "achievenemt_title achievement_explain", Texts},
    {"Achievement_terms", "reward_type", Goods},
    {"Achievement_terms", "next_id", "Achievement_terms.id"},
    {"Achievement_terms", "achievenemt_title achievement_explain achievement_open_string", Texts},
    {"Advancement_cost", "need_main_item_id", "Item.id"},
    {"Album", "string_name string_lock", Texts},
    {"All_bingo_list", "goods_type", Goods},
    {"Attendance", "odd_reward_type even_reward_type", Goods},
    {"Awakening_skill", "needitem_id", "Item.id"},
    {"Background_img_info", "name explain iimit_string", Texts},
    {"Basic_skill", "needitem_id", "Item.id"},
    {"Bingo", "goods_type", Goods},
    {"Box_item", "box_name", Texts},
    {"Character", "skill_id skill2_id special_skill_id passive_id leader_skill_id", "Skill_info.id"},
    {"Character", "item1_eqip item2_eqip", "Equipment.id"},
    {"Character", "name nickname character_story like1 like2 dislike1 dislike2 star firstget_string", Texts},
    {"Character", "image_key", Allies},
    {"Character", "dashrun_sound", Sounds},
    {"Condition_info", "resource_start_name resource_play_name resource_play_name_2", Effects},
    {"Condition_info", "resource_end_name resource_end_timming", Effects},
    {"Condition_info", "skill_text_expl skill_text_stirng timming_text_string", Texts},
    {"Condition_sounds", "condition_key", "Condition_info.condition_enum_name"},
    {"Condition_sounds", "resource", Sounds},
    {"Content_resources", "name item_explain", Texts},
    {"Contents_enter_info", "open_string", Texts},
    {"Contents_open_info", "limit_string open_string", Texts},
    {"Daily_mission", "reward_type", Goods},
    {"Daily_mission", "mission_title mission_explain", Texts},
    {"Daily_task", "reward_type", Goods},
    {"Daily_task", "task_title task_explain", Texts},
    {"Enchant", "enchant_name enchant_info_name enchant_explain open_condition_txt", Texts},
    {"Enchant_Skill", "enchant_skill_description", Texts},
    {"Enemy", "skill_id skill2_id special_skill_id", "Skill_info.id"},
    {"Enemy", "name", Texts},
    {"Enemy", "image_key", Enemies},
    {"Equipment", "equip_name", Texts},
    {"First_purchase", "shop_goods_id", "Shop.id"},
    {"First_purchase", "condition_stage_id", "Stage.id"},
    {"Gacha_basic", "ticket_id chain_ticket_id", "Item.id"},
    {"Gacha_basic", "gacha_date_string_key", Texts},
    {"Gacha_custom_group", "id", "Gacha_basic.id"},
    {"Gacha_custom_group", "sorvel1_id sorvel2_id sorvel3_id", "Character.id"},
    {"Gacha_step_rate", "id", "Gacha_basic.id"},
    {"Gacha_step_sorvel_rate", "id", "Gacha_basic.id"},
    {"Gacha_step_sorvel_rate", "sorvel_id", "Character.id"},
    {"Goal_event", "reward_type", Goods},
    {"Goal_event", "achievement_explain", Texts},
    {"Goal_event_reward", "reward_type", Goods},
    {"Guild_donation", "donation_item", Goods},
    {"Guild_mission", "reward_type", Goods},
    {"Guild_mission", "mission_title", Texts},
    {"Guild_request_info", "stage_id", "Stage.id"},
    {"Help", "help_title help_explain", Texts},
    {"House", "house_type", "House_type_cost.house_type"},
    {"House_rewrad", "reward_type1 reward_type2 reward_type3", Goods},
    {"House_type_cost", "material_item_id", "Item.id"},
    {"Item", "item_name item_explain", Texts},
    {"Item_exchange", "price_id goods_id", "Item.id"},
    {"Lobby_back_info", "name", Texts},
    {"Lustrel_path_reward", "basic_reward_type extra_reward_type", Goods},
    {"Mission", "mission_stage_id", "Stage.id"},
    {"Mission", "reward_type", Goods},
    {"Mission", "next_id", "Mission.id"},
    {"Mission", "mission_title mission_explain", Texts},
    {"Newbie_attandance", "odd_reward_type", Goods},
    {"Package_account_reward", "reward_type", Goods},
    {"Package_reward", "reward_type", Goods},
    {"Production_piece", "zovurar_id", "Character.id"},
    {"Pvp_reward", "week_reward_type_1 week_reward_type_2", Goods},
    {"Pvp_reward_daily", "daily_reward_type1 daily_reward_type2 daily_reward_type3", Goods},
    {"Pvp_reward_week", "week_reward_id", "Package_reward.id"},
    {"Pvp_TtT_reward", "week_reward_type_1 week_reward_type_2", Goods},
    {"Pvp_TtT_reward_daily", "daily_reward_type1 daily_reward_type2 daily_reward_type3", Goods},
    {"Pvp_TtT_reward_week", "week_reward_id", "Package_reward.id"},
    {"Random_box", "goods_type", Goods},
    {"Random_store", "goods_type", Goods},
    {"Repeat_goods", "repeat_goods_type", Goods},
    {"Repeat_goods", "name expain repeat_script", Texts},
    {"Shop", "goods1_type goods2_type goods3_type goods4_type goods5_type goods6_type goods7_type goods8_type", Goods},
    {"Shop", "name expain", Texts},
    {"Shop_event", "goods_type price_type", Goods},
    {"Shop_exchange", "goods_type price_type", Goods},
    {"Shop_exchange", "goods_open_string", Texts},
    {"Shop_select", "goods_type price_type", Goods},
    {"Shop_select", "goods_open_string", Texts},
    {"Shop_select_mileage", "reward_type", Goods},
    {"Skill_info", "skill_name skill_explication skill_lv_up_value skill_condition_expl", Texts},
    {"Stage", "world_id", "World.id", GameDefine::WorldID_Halloween},
    {"Stage", "stage_enemy_data", "Stage_enemy_placement.stage_id"},
    {"Stage", "reward_table_id first_reward_table_id", "Stage_reward.id"},
    {"Stage", "reward_character_id need_character_id", "Character.id"},
    {"Stage", "stage_name", Texts},
    {"Stage", "mapfile_name", Maps},
    {"Stage_enemy_placement", "enemy_id", "Enemy.id"},
    {"Stage_enemy_placement", "passive_id", "Skill_info.id"},
    {"Stage_reward", "reward_type", Goods},
    {"Stage_story", "stage_enemy_placement_id", "Stage_enemy_placement.stage_id"},
    {"Stage_story", "sorvl_set_1_id sorvl_set_2_id sorvl_set_3_id sorvl_set_4_id", "Character.id"},
    {"Stage_story", "sorvl_set_1_passive_add sorvl_set_2_passive_add", "Skill_info.id"},
    {"Stage_story", "sorvl_set_3_passive_add sorvl_set_4_passive_add", "Skill_info.id"},
    {"Stage_story", "stage_set_map", Maps},
    {"Story", "story_low_num", "Story_low.id"},
    {"Story", "chapter_name title_name", Texts},
    {"Story_low", "stage_story_id", "Stage_story.id"},
    {"Story_low", "reward_type", Goods},
    {"Story_low", "title_name", Texts},
    {"Trophy_exp", "trophy_name", Texts},
    {"Tutorial", "guide_stringkey", Texts},
    {"Voice", "id", "Character.id"},
    {"Weekly_mission", "reward_type", Goods},
    {"Weekly_mission", "mission_title mission_explain", Texts},
    {"Weekly_task", "reward_type", Goods},
    {"Weekly_task", "task_title task_explain", Texts},
    {"World", "search_reward1 search_reward2 search_reward3 basic_reward", Goods},
    {"World", "local_name limit_string reserch_limit_string", Texts},
};

size_t ColumnOf(const Sheet& table, const std::string& name) {
    const Sheet::Cells& names = table.header.cells;
    const auto found = std::ranges::find(names, name);
    // Thrown rather than returned, so callers can use the result as an index at once. A renamed
    // column thus stops the check instead of leaving its links untested.
    if (found == names.end()) throw Unknown("linked column", name, names);
    return found - names.begin();
}

/// A number as the client reads it, so that "07" finds 7.
std::string Plain(const std::string& value) {
    const std::optional<int> number = Strings::ParseInt(value);
    return number ? std::to_string(*number) : value;
}

// Null means that the target is no resource but a set of values. Check uses this to choose its
// way, and Need to tell the job the type.
const TypeInfo* FindResourceKind(std::string_view target) {
    if (target == Effects) return &TypeOf<Template>();
    if (target == Sounds) return &TypeOf<SoundClip>();
    return target == Allies || target == Enemies ? &TypeOf<Sprite>() : nullptr;
}

// Serves all links of one run, so that a target named by many of them, such as "Character.id", is
// collected once. It refers to the job and the tables, which must outlive it.
class Checker {
public:
    // The text keys come from no table, so their set is put in place at the start; GetValues then
    // finds it there and does not try to fill it.
    Checker(Job& job, const std::map<std::string, Sheet>& tables, const std::set<std::string>& textKeys)
        : _job(job), _tables(tables), _values{{Texts, textKeys}} {}

    void Check(const Link& link) {
        const auto found = _tables.find(link.table);
        // Not a fault: links of a table that was not given are left out.
        if (found == _tables.end()) return;
        const Sheet& table = found->second;
        const bool isResource = FindResourceKind(link.target);
        // In these the named column tells what the id is, and the id itself stands in the next
        // one.
        const bool isPair = link.target == Goods || link.target == Allies || link.target == Enemies;
        for (const String& name : Strings::Split(link.columns, " ")) {
            const size_t column = ColumnOf(table, name);
            // If "reward_type" is column 4, the id is read from column 5. The order of columns in
            // the table therefore matters.
            const size_t idColumn = isPair ? column + 1 : column;
            for (const auto& [line, cells] : table.lines) {
                const std::string file = fmt::format("{}.csv", link.table);
                // Names the id's column, not the one from the link, since for a pair the id is
                // what fails.
                const std::string place = line + ", " + table.header.cells[idColumn];
                // For a resource the file becomes part of the place, as it is passed along as one
                // text; a fault in a value is reported with the path of the file apart.
                if (isResource) Need(link, cells[column], cells[idColumn], file + ", " + place);
                else
                    for (const std::string& reason : FindFaults(link, cells[column], cells[idColumn]))
                        _job.ReportIn(_job.GetSource() / file, place, reason);
            }
        }
    }

private:
    void Need(const Link& link, const std::string& cell, const std::string& idCell, const std::string& place) {
        // An empty cell asks for nothing.
        if (cell.empty()) return;
        // Only the key is compared, not the number beside it.
        if (link.target == Enemies && GetValues("Character.image_key").contains(cell)) return; // has an ally's portrait
        // Cuts at the first "#" or "."; with neither, find_first_of gives npos and the whole cell
        // is the name. "Slash#2" becomes "Slash".
        const std::string name = cell.substr(0, cell.find_first_of("#."));
        // The pattern is known only at run time, hence fmt::runtime. Patterns with a single pair
        // of braces leave the second argument unused.
        _job.Need(*FindResourceKind(link.target), fmt::format(fmt::runtime(link.target), name, idCell), place);
    }

    /// Each of their segments has to be there too.
    std::set<std::string> ReadMaps() {
        const auto list = New<Data_BackgroundResource>();
        // The list is read through the job, from the content folder rather than from the tables.
        Json::Fill(_job.Read(_job.GetContentFolder() / fmt::format("resources/{}.json", Maps)), list);
        std::set<std::string> names;
        for (const auto& layer : list->ResourceList) {
            names.insert(layer->StageName);
            // Asked for once per run, because GetValues calls this only when the set of maps is
            // first wanted. The segments of a map are needed even if no table names it.
            for (const String& segment : layer->ResourceList)
                _job.Need(TypeOf<Template>(), "Backgrounds/" + segment, "the map " + layer->StageName);
        }
        return names;
    }

    // Returns one reason for each value that is not found, so a cell with two wrong ids gives two
    // reports. The second cell matters for goods alone.
    std::vector<std::string> FindFaults(const Link& link, const std::string& cell, const std::string& idCell) {
        std::vector<std::string> reasons;
        const auto lookUp = [&](std::string_view target, const std::string& value) {
            if (!GetValues(std::string(target)).contains(value))
                reasons.push_back(fmt::format("\"{}\" is not in {}", value, target));
        };

        if (link.target == Goods) {
            // A kind that is no number counts as 0.
            const auto kind = GoodsTargets.find(Strings::ParseInt(cell).value_or(0));
            // The id is looked up whole: neither the split at "#" nor the exemption of 0 further
            // down applies to goods.
            if (kind != GoodsTargets.end()) lookUp(kind->second, Plain(idCell));
            return reasons;
        }
        // In "12#0#15" the ids 12 and 15 are looked up and the 0 is passed over.
        for (const String& piece : Strings::Split(cell, "#")) {
            const std::optional<int> id = Strings::ParseInt(piece);
            // An empty optional equals no number, so a piece that is text does not slip through
            // here and is looked up.
            if (piece.IsEmpty() || id == 0 || id == link.withoutRow) continue;
            // What follows a "%" in a text key is the text's argument.
            lookUp(link.target, link.target == Texts ? Strings::Split(piece, "%").First().Str() : Plain(piece));
        }
        return reasons;
    }

    // The set for a target, filled at the first request. The reference stays good while other
    // targets are added, because a std::map does not move its entries.
    const std::set<std::string>& GetValues(const std::string& target) {
        const auto [values, isNew] = _values.try_emplace(target);
        // The entry already exists at this point, still empty, and isNew is what tells that it has
        // to be filled.
        if (isNew && target == Maps) values->second = ReadMaps();
        // Texts and maps have no dot, so the whole target is taken as a table's name below, and
        // none is expected to match.
        const size_t dot = target.find('.');
        // If the target's table was not given, the set stays empty, and each value looked up in it
        // is reported as missing.
        if (const auto table = _tables.find(target.substr(0, dot)); isNew && table != _tables.end()) {
            const size_t column = ColumnOf(table->second, target.substr(dot + 1));
            for (const Sheet::Line& line : table->second.lines) values->second.insert(Plain(line.cells[column]));
        }
        return values->second;
    }

    Job& _job;
    const std::map<std::string, Sheet>& _tables;
    std::map<std::string, std::set<std::string>> _values; // by target
};

} // namespace

void CheckLinks(Job& job, const std::map<std::string, Sheet>& tables, const std::set<std::string>& textKeys) {
    // One checker for all links, since the sets it has collected would otherwise be built again
    // for each.
    Checker checker(job, tables, textKeys);
    for (const Link& link : Links) checker.Check(link);
}

} // namespace Packer
