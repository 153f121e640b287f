/*
 * Decides what a player may open in the story and words the condition for it. A chapter's row
 * holds its episodes and their conditions as two texts parted by "#", which ListOf pairs up by
 * position. Chapters and episodes both go through IsReached, so the two follow one rule: the main
 * story compares the account's level, and other types compare the awakening of a character the
 * player owns. WithHouse completes picture names from the character's table row.
 */
#include "game/screens/story/chapters/StoryRules.h"

#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"

namespace {

using Episode = UIStory_List_ItemLowStory_LowStoryInfo;

/// By `Type_Affiliation`, from 1.
constexpr const char* HouseWords[] = {"rosemary", "dornmark", "fairy", "qurensa", "tessarian"};

// Searches by the image key, since the story rows name a character by that and not by an id.
Ref<Table_Character> FindCharacter(const String& image) {
    return Table_Manager::Instance()->GetDataList<Table_Character>().Find(
        [&](const Ref<Table_Character>& row) { return row->image_key == image; });
}

} // namespace

List<Ref<Episode>> Episode::ListOf(const Ref<Table_Story>& chapter, const Ref<Data_User>& user) {
    const List<String> ids = Strings::Split(chapter->story_low_num, "#");
    const List<String> conditions = Strings::Split(chapter->low_condition, "#");
    const List<Ref<Episode>> episodes;
    // The shorter list sets the end: ids "11#12#13" with conditions "1#5" give two episodes, and
    // 13 is left out.
    for (int index = 0; index < std::min(ids.Count(), conditions.Count()); ++index) {
        const auto episode = New<Episode>();
        episode->LowStory =
            Table_Manager::Instance()->GetData<Table_Story_low>(Strings::ParseInt(ids[index]).value_or(0));
        episode->UserData = user;
        episode->ConditionLevel = Strings::ParseInt(conditions[index]).value_or(0);
        episode->StoryType = chapter->story_type;
        // An id that is unreadable or has no row yields no LowStory. Dropping it here lets the
        // other methods use LowStory without a check.
        if (episode->LowStory) episodes.Add(episode);
    }
    return episodes;
}

bool Episode::IsOpen() const {
    // The type comes from the chapter, but the character is the one named by the episode's own
    // row.
    return StoryRules::IsReached(UserData, StoryType, LowStory->image, ConditionLevel);
}

bool Episode::IsRewarded() const {
    return UserData->CheckRewardedStory(LowStory->id);
}

// An entry for the character is not enough; it must also be enabled.
bool StoryRules::Owns(const Ref<Data_User>& user, const String& image) {
    const Ref<Data_Character_Zovurari> character = user->GetZovurari(image);
    return character && character->IsEnable();
}

bool StoryRules::IsReached(const Ref<Data_User>& user, int storyType, const String& image, int condition) {
    if (storyType == MainStory) return user->Level >= condition;
    // Owns has to stand first, as it rules out a missing character before Awaken is read.
    return Owns(user, image) && user->GetZovurari(image)->Awaken >= condition;
}

String StoryRules::DescribeCondition(const Ref<Data_User>& user, int storyType, const String& image, int condition) {
    if (storyType == MainStory) return Format(TextManager::GetText("ui_open_level"), condition);
    const Ref<Data_Character_Zovurari> character = user->GetZovurari(image);
    // Owning the character is not required here, so a locked story can still name it. Without an
    // entry the name is left out.
    return (character ? character->Name() + " " : "") + Format(TextManager::GetText("ui_open_awaken"), condition);
}

// Affiliation 3 takes the word at index 2, so "mission_image_!_1" becomes "mission_image_fairy_1".
// An unknown character or an affiliation outside the words returns the name unchanged, with its
// "!".
String StoryRules::WithHouse(const String& pictureName, const String& image) {
    const Ref<Table_Character> character = FindCharacter(image);
    if (!character || character->affiliation < 1 || character->affiliation > std::ssize(HouseWords)) return pictureName;
    return Strings::Replace(pictureName, "!", HouseWords[character->affiliation - 1]);
}
