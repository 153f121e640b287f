/*
 * Declares the window for one chapter together with its header, its list of episodes and their
 * cards. The window owns the chosen chapter and passes it down: the header reads its table row,
 * and the list turns it into episodes, one for each card. Clicks travel the other way as messages,
 * so the card needs no reference to the list or the window.
 */
#pragma once

#include "game/ui/lists/UIListItemBase.h"
#include "game/ui/lists/UIListVertical.h"

// These types are named here just as arguments of Ref and List, so the header manages without
// their definitions.
class Image;
class Label;
class Sprite;
class Table_Story;
class UICommonRewardSlot;
class UIStory_List_ItemChapter_ChapterInfo;
class UIStory_List_ItemLowStory_LowStoryInfo;

/// The card of an episode.
class UIStory_List_ItemLowStory : public UIListItemBase {
public:
    using LowStoryInfo = UIStory_List_ItemLowStory_LowStoryInfo;

    List<Ref<GameObject>> Ables; // the open look, the lock
    // Shown on an open episode whose reward has not been taken.
    Ref<GameObject> New;
    Ref<GameObject> Normal;
    // The look for an open episode of a character's story; Normal is shown in the other cases.
    Ref<GameObject> Character;
    // Marks an episode whose row has the battle type.
    Ref<GameObject> Battle;
    Ref<Label> Title;
    Ref<Label> TMP_Condition;
    Ref<UICommonRewardSlot> Reward;
    Ref<Image> Image_Mission;
    Ref<Image> Image_Character;
    Ref<Image> Image_CharacterMission;
    Ref<Image> Image_CharacterMissionCover;
    // Takes the place of the mission's picture while the episode is locked.
    Ref<Sprite> LockImage;

    Ref<LowStoryInfo> Info() const;
    void UpdateInfo() override;

protected:
    void OnClickImpl() override;

private:
    void ShowPictures();
};

// A single column of episode cards: ListLine is 1 and the slots have no sideways spacing.
class UIStory_List_LowStory : public UIListVertical {
public:
    static constexpr float SlotStart_X = 352;
    static constexpr float SlotStart_Y = -53.899f;
    static constexpr float SlotSpace_X = 0;
    static constexpr float SlotSpace_Y = 100;
    static constexpr int ListLine = 1;

    void CreateList(const Ref<UIStory_List_ItemChapter_ChapterInfo>& chapter);
    void CreateSlots(const List<Ref<UIStory_List_ItemLowStory_LowStoryInfo>>& episodes);

protected:
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;
};

/// The picture and the name beside a chapter's episodes.
class UIStory_SelectedChapter : public MessageListener {
public:
    Ref<Label> Title;
    Ref<Label> Chapter;
    // Repeats the text of Title.
    Ref<Label> ChapterName;
    Ref<Image> Image_Chapter;
    Ref<Image> Image_Character;
    Ref<Image> Image_CharacterChapter;
    Ref<GameObject> Normal;
    Ref<GameObject> Character;

    void SetInfo(const Ref<Table_Story>& chapter);
};

/// One chapter with its episodes.
class UIStory_StoryWindow : public UIBase {
public:
    Ref<UIStory_List_LowStory> ListObject;
    Ref<UIStory_SelectedChapter> TargetChapter;
    Ref<Button> ButtonClose;

    void SetOnOff(bool isOn);
    void SetChapterInfo(const Ref<UIStory_List_ItemChapter_ChapterInfo>& chapter);
    void ListRefresh();
    void OnClickClose();

protected:
    void AwakeImpl() override;

private:
    // Empty until SetChapterInfo is called, and ListRefresh does nothing until then.
    Ref<UIStory_List_ItemChapter_ChapterInfo> _chapter;
};
