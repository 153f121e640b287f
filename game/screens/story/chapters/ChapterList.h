#pragma once

#include "game/ui/lists/UIListHorizontal.h"
#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/navigation/ScreenTabs.h"

class Image;
class Label;
class Table_Story;

/// A chapter as one player finds it. The main story opens by the account's level, a character's by its awakening.
class UIStory_List_ItemChapter_ChapterInfo : public Object {
public:
    Ref<Table_Story> Story;
    Ref<Data_User> UserData;

    bool IsMain() const;
    bool IsOpen() const;
    /// "Chapter 2".
    String Caption() const;
};

class UIStory_List_ItemChapter : public UIListItemBase {
public:
    using ChapterInfo = UIStory_List_ItemChapter_ChapterInfo;

    List<Ref<GameObject>> Able; // the open look, the lock
    Ref<GameObject> New;
    Ref<GameObject> Nomal;
    Ref<GameObject> Character;
    Ref<Label> Title;
    Ref<Label> Chapter;
    Ref<Label> TMP_Condition;
    Ref<Image> Image_Chapter;
    Ref<Image> Image_Character;
    Ref<Image> Image_CharacterChapter;

    void UpdateInfo() override;
    void InfoCheck();

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
    void OnClickImpl() override;
};

class UIStory_List_Chapter : public UIListHorizontal {
public:
    static constexpr float SlotStart_X = 152.2f;
    static constexpr float SlotStart_Y = -308.8f;
    static constexpr float SlotSpace_X = 280.8f;
    static constexpr float SlotSpace_Y = 0;
    static constexpr int ListLine = 1;

    Ref<GameObject> Empty; // shown when the filter leaves nothing

    void ApplyFilter(UIStory_TabControl_StoryFilter filter);
    void CreateSlots(const List<Ref<UIStory_List_ItemChapter_ChapterInfo>>& chapters);
    /// Called before the cards are left or changed. They have no exit of their own, so it does nothing.
    void SlotsFade(bool isOut);

protected:
    void SetUserData(const Ref<Data_User>& userData) override;

private:
    /// Of the characters that the player owns, the open ones first.
    List<Ref<UIStory_List_ItemChapter_ChapterInfo>> CharacterChapters() const;

    List<Ref<UIStory_List_ItemChapter_ChapterInfo>> _chapters;
};
