/*
 * Decides how two characters compare in a sorted list, which one follows when paging, and which
 * are favorites. Each comparison turns both characters into a pair of numbers and falls back on
 * the id when the pairs are equal. The sort and order come from the caller, and the favorites go
 * straight to SaveManager, so nothing is held in memory here.
 */
#include "game/screens/characters/CharacterOrder.h"

#include "engine/text/Format.h"
#include "game/core/SaveManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"

namespace {

// The second number breaks ties in the first: by Grade, {3, 20} stands above {3, 15}. Max gives
// {0, 0} for all, which leaves the id to decide.
std::pair<int, int> RankOf(const Data_Character_Zovurari& character, CharacterOrder::Type_Sort sort) {
    using enum CharacterOrder::Type_Sort;
    const int grade = int(character.Grade());
    switch (sort) {
    case Grade: return {grade, character.Level};
    case Level: return {character.Level, grade};
    case Rebirth: return {character.Rebirth, grade};
    default: return {};
    }
}

// Reading and writing must build the same key, so both come through here.
String FavoriteKey(int characterID) {
    return Format("{0}_{1}", SaveManager::Key::ZovurariFavorite, characterID);
}

} // namespace

CharacterOrder::Type_Sort CharacterOrder::Next(Type_Sort sort) {
    // Max serves as the count, so it must stay last: Rebirth is 2, and (2 + 1) % 3 leads back to
    // Grade.
    return Type_Sort((int(sort) + 1) % int(Type_Sort::Max));
}

CharacterOrder::Type_Order CharacterOrder::Flip(Type_Order order) {
    return order == Type_Order::Down ? Type_Order::Up : Type_Order::Down;
}

bool CharacterOrder::Precedes(const Ref<Data_Character_Zovurari>& a, const Ref<Data_Character_Zovurari>& b,
                              Type_Sort sort, Type_Order order) {
    const auto rankOfA = RankOf(*a, sort);
    const auto rankOfB = RankOf(*b, sort);
    if (rankOfA == rankOfB) return a->ID() < b->ID();
    return order == Type_Order::Down ? rankOfA > rankOfB : rankOfA < rankOfB;
}

Ref<Data_Character_Zovurari> CharacterOrder::Neighbour(const List<Ref<Data_Character_Zovurari>>& characters,
                                                       const Ref<Data_Character_Zovurari>& shown, int step) {
    if (characters.IsEmpty() || !shown) return nullptr;
    const int index = characters.FindIndex([&](const auto& character) { return character->ID() == shown->ID(); });
    // Of three characters, index 2 and step 1 give 3, which is outside the list, so the first
    // follows.
    if (characters.HasIndex(index + step)) return characters[index + step];
    return step > 0 ? characters.First() : characters.Last();
}

bool CharacterOrder::IsFavorite(int characterID) {
    return SaveManager::GetInt(FavoriteKey(characterID)) == 1;
}

void CharacterOrder::SetFavorite(int characterID, bool favorite) {
    SaveManager::SetInt(FavoriteKey(characterID), favorite ? 1 : 0);
}
