#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_User;
class Table_Story;
class Table_Story_low;

/// One episode of a chapter, as one player finds it.
class UIStory_List_ItemLowStory_LowStoryInfo : public Object {
public:
    /// An episode without a row, or without a value that opens it, is left out.
    static List<Ref<UIStory_List_ItemLowStory_LowStoryInfo>> ListOf(const Ref<Table_Story>& chapter,
                                                                    const Ref<Data_User>& user);

    Ref<Table_Story_low> LowStory;
    Ref<Data_User> UserData;
    int ConditionLevel = 0;
    int StoryType = 0; // the chapter's

    bool IsOpen() const;
    bool IsRewarded() const;
};

/// What chapters and episodes have in common. `image` names the character of a character's story.
class StoryRules {
public:
    static constexpr int MainStory = 1;
    static constexpr int CharacterStory = 2;

    static bool Owns(const Ref<Data_User>& user, const String& image);
    /// By the account's level, or by the character's awakening.
    static bool IsReached(const Ref<Data_User>& user, int storyType, const String& image, int condition);
    static String DescribeCondition(const Ref<Data_User>& user, int storyType, const String& image, int condition);
    /// The name with its "!" replaced by the word for the character's house.
    static String WithHouse(const String& pictureName, const String& image);
};
