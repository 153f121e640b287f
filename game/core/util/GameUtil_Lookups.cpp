/*
 * Answers from the data tables what screens ask about rewards, content and characters. A reward is
 * named by a kind and an id: Describe chooses the source for the kind and fills one Reward, from
 * which each public query takes its field. Currencies and character parts come from the content
 * table, which also has public getters of its own. A missing row leads to blank texts and not to
 * an error, so callers must expect blanks. Navigation targets travel as text even where the table
 * holds a number.
 */
#include "game/core/GameUtil.h"

#include "engine/draw/Sprite.h"
#include "engine/text/Format.h"
#include "game/content/ResourceLoad.h"
#include "game/core/Identifiers.h"
#include "game/core/TextManager.h"
#include "game/core/Type_Navigation.h"
#include "game/tables/BattleTables.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/EquipmentTables.h"
#include "game/tables/ItemTables.h"
#include "game/tables/LobbyTables.h"
#include "game/tables/ShopTables.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Content = Type_ContentResources;

// Rows of different types can share a key, so the type decides among them and the first match
// wins. The member pointer lets one search serve all the text columns.
String ContentCell(Content type, int key, String Table_Content_resources::* column) {
    for (const auto& row : Table_Manager::Instance()->GetDataList(&Table_Content_resources::key, key))
        if (Content(row->file_type) == type) return (*row).*column;
    return nullptr;
}

String TextUnlessEmpty(const String& key) {
    // An empty key is handed back as it is, without asking TextManager for a text.
    return key.IsEmpty() ? key : TextManager::GetText(key);
}

/// All that screens ask about a reward.
struct Reward {
    // The defaults matter: a kind that does not fill a field leaves an empty string there.
    String icon = "";
    String portraitKey = "";
    String name = "";
    String explanation = "";
    String whereToGet = "";
    String whereToUse = "";
};

Reward OfContent(Content type, int key) {
    return {
        .icon = GameUtil::GetContentIconName(type, key),
        .name = GameUtil::GetContentName(type, key),
        .explanation = GameUtil::GetContentExplanation(type, key),
        .whereToGet = GameUtil::GetContentNavigation(type, key),
        .whereToUse = GameUtil::GetContentUseNavigation(type, key),
    };
}

Reward OfBooster(int id) {
    const auto row = Table_Manager::Instance()->GetData<Table_Repeat_goods>(id);
    // Boosters supply a picture only; their name and navigation stay empty.
    return row ? Reward{.icon = row->image_file} : Reward();
}

Reward OfBox(int id) {
    // Searched by the box_id column, so id is not the key that the other lookups by id use.
    const auto row = Table_Manager::Instance()->GetData(&Table_Box_item::box_id, id);
    return row ? Reward{.icon = row->box_file_name, .name = TextManager::GetText(row->box_name)} : Reward();
}

Reward OfItem(int id) {
    const auto row = Table_Manager::Instance()->GetData<Table_Item>(id);
    if (!row) return {};
    return {
        .icon = row->item_image_name,
        .name = TextManager::GetText(row->item_name),
        .explanation = TextManager::GetText(row->item_explain),
        .whereToGet = row->navigation_get,
        .whereToUse = row->navigation_use,
    };
}

Reward OfEnchant(int id) {
    const auto row = Table_Manager::Instance()->GetData<Table_Enchant>(id);
    if (!row) return {};
    return {
        .icon = row->enchant_image_name,
        .name = TextManager::GetText(row->enchant_info_name),
        .explanation = TextManager::GetText(row->enchant_explain),
        .whereToGet = row->navigation_get,
        .whereToUse = row->navigation_use,
    };
}

/// All characters share one content row, whose texts take the character's name.
Reward OfCharacterPart(Content type, int id) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(id);
    if (!row) return {};
    // The content row with key 0 holds patterns: a name such as "Piece of {0}" would have the
    // character's name put in for {0}.
    const Reward shared = OfContent(type, 0);
    const String character = TextManager::GetText(row->name);
    // The icon stays empty on purpose of the lookup in GetRewardSprite, which then takes the
    // portrait.
    return {
        .portraitKey = row->image_key,
        .name = Format(shared.name, character),
        .explanation = Format(shared.explanation, character),
        .whereToGet = shared.whereToGet,
        .whereToUse = shared.whereToUse,
    };
}

Reward OfCharacter(int id) {
    const auto row = Table_Manager::Instance()->GetData<Table_Character>(id);
    if (!row) return {};
    // A character borrows its place to get from the content row shared by all avatars.
    return {
        .name = TextManager::GetText(row->name),
        .whereToGet = GameUtil::GetContentNavigation(Content::ZovurariAvatar, 0),
    };
}

Reward OfLobbyBackground(int id) {
    const String whereToUse = std::to_string(int(Type_Navigation::LobbyChange));
    // One index can have several rows: the first supplies the icon and the texts, the last the
    // place to get it. The place of use is the same for all backgrounds and is filled in even when
    // there is no row.
    const auto rows = Table_Manager::Instance()->GetDataList(&Table_Background_img_info::index, id);
    if (rows.IsEmpty()) return {.whereToUse = whereToUse};
    return {
        .icon = rows.First()->icon_name,
        .name = TextManager::GetText(rows.First()->name),
        .explanation = TextManager::GetText(rows.First()->explain),
        .whereToGet = std::to_string(rows.Last()->navigation_get),
        .whereToUse = whereToUse,
    };
}

Reward Describe(int kind, int id) {
    switch (kind) {
    case ID_Currency::Diamond:
    case ID_Currency::Gold:
    case ID_Currency::Heart:
    case ID_Currency::PvPTicket:
    case ID_Currency::GuildCoin:
    case ID_Currency::PvPCoin:
    case ID_Currency::Arena3:
    case ID_Currency::Arena3Coin:
    // Here the kind itself is the key into the content table, and id is not used.
    case ID_Currency::CashDiamond: return OfContent(Content::Currency, kind);
    case ID_Currency::Booster: return OfBooster(id);
    case ID_Currency::Box: return OfBox(id);
    case ID_Currency::Item: return OfItem(id);
    case ID_Currency::Enchant: return OfEnchant(id);
    case ID_Currency::ZovurariPiece: return OfCharacterPart(Content::ZovurariPiece, id);
    case ID_Currency::ZovurariAvatar: return OfCharacterPart(Content::ZovurariAvatar, id);
    case ID_Currency::LobbyBack: return OfLobbyBackground(id);
    case ID_Currency::Zovurari: return OfCharacter(id);
    // An unlisted kind gives a Reward with every field empty.
    default: return {};
    }
}

} // namespace

String GameUtil::GetContentIconName(Type_ContentResources type, int key) {
    return ContentCell(type, key, &Table_Content_resources::icon_file_name);
}

String GameUtil::GetContentName(Type_ContentResources type, int key) {
    return TextUnlessEmpty(ContentCell(type, key, &Table_Content_resources::name));
}

String GameUtil::GetContentExplanation(Type_ContentResources type, int key) {
    return TextUnlessEmpty(ContentCell(type, key, &Table_Content_resources::item_explain));
}

String GameUtil::GetContentNavigation(Type_ContentResources type, int key) {
    // The cell is a navigation target and not a text key, so it does not go through TextManager.
    return ContentCell(type, key, &Table_Content_resources::navigation_get);
}

String GameUtil::GetContentUseNavigation(Type_ContentResources type, int key) {
    return ContentCell(type, key, &Table_Content_resources::navigation_use);
}

String GameUtil::UserGradeToText(int grade) {
    return GetContentName(Content::AccountGrade, grade);
}

Ref<Sprite> GameUtil::GetRewardSprite(int rewardType, int itemID) {
    // Each query builds the whole record anew, texts included, even though it returns a single
    // field. Code that asks for several fields of one reward repeats the table lookups each time.
    const Reward reward = Describe(rewardType, itemID);
    // An icon takes precedence. The portrait is for character pieces and avatars, the two kinds
    // that set portraitKey.
    if (!reward.icon.IsEmpty()) return ResourceLoad::GetIcon(reward.icon);
    return ResourceLoad::GetCharacterPotraitImage(reward.portraitKey);
}

String GameUtil::GetRewardName(int rewardType, int itemID) {
    return Describe(rewardType, itemID).name;
}

String GameUtil::GetRewardExplanation(int rewardType, int itemID) {
    return Describe(rewardType, itemID).explanation;
}

String GameUtil::GetNavigation(int rewardType, int itemID) {
    return Describe(rewardType, itemID).whereToGet;
}

String GameUtil::GetUseNavigation(int rewardType, int itemID) {
    return Describe(rewardType, itemID).whereToUse;
}

String GameUtil::GetCharacter_ResourceKey(int id) {
    // Characters are searched first, so an id present in both tables means the character.
    if (const auto character = Table_Manager::Instance()->GetData<Table_Character>(id)) return character->image_key;
    const auto enemy = Table_Manager::Instance()->GetData<Table_Enemy>(id);
    return enemy ? enemy->image_key : "";
}

String GameUtil::GetZovurariImageNumber(const String& imageKey) {
    // Searches by image key instead of id. An unknown key gives an empty string.
    const auto character = Table_Manager::Instance()->GetData(&Table_Character::image_key, imageKey);
    return character ? character->image_id : "";
}

String GameUtil::GetMonsterImageNumber(const String& imageKey) {
    // Looks among enemies only; a character's image key has to go to GetZovurariImageNumber.
    const auto enemy = Table_Manager::Instance()->GetData(&Table_Enemy::image_key, imageKey);
    return enemy ? enemy->image_id : "";
}
