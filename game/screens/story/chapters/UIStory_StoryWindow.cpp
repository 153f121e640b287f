/*
 * Shows a chosen chapter beside the cards of its episodes. SetChapterInfo keeps the chapter and
 * calls ListRefresh, which fills the header and has the list build its episodes through ListOf. A
 * card draws itself from its episode and, when clicked, sends the episode's row as
 * Event_Story_LowstorySelect. Starting the episode and closing the window are likewise left to
 * whoever listens to the messages.
 */
#include "game/screens/story/chapters/UIStory_StoryWindow.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/screens/story/chapters/ChapterList.h"
#include "game/screens/story/chapters/StoryRules.h"
#include "game/tables/StoryTables.h"
#include "game/ui/widgets/Pictures.h"
#include "game/ui/widgets/UICommonRewardSlot.h"

using enum MessageID;
using Episode = UIStory_List_ItemLowStory_LowStoryInfo;

// Valid once the list has given the card its data; the other methods of the card rely on that.
Ref<Episode> UIStory_List_ItemLowStory::Info() const {
    return _data.As<Episode>();
}

// The lock, the condition and the pictures are set for any episode; the title, the reward and the
// marks follow for an open one.
void UIStory_List_ItemLowStory::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    const Ref<Episode> info = Info();
    const Ref<Table_Story_low> row = info->LowStory;
    const bool isOpen = info->IsOpen();
    Ables[0]->SetActive(isOpen);
    Ables[1]->SetActive(!isOpen);
    Button->Interactable = isOpen;
    TMP_Condition->SetText(
        StoryRules::DescribeCondition(info->UserData, info->StoryType, row->image, info->ConditionLevel));
    ShowPictures();
    // A locked card does not get its title or reward filled in, so nothing of the episode's
    // content is set on it.
    if (!isOpen) return;

    Title->SetText(TextManager::GetText(row->title_name));
    // The reward and the mark for something new go together: both show until the reward has been
    // taken.
    Reward->GetGameObject()->SetActive(!info->IsRewarded());
    Reward->Set(row->reward_type, row->reward_id, row->reward_count);
    New->SetActive(!info->IsRewarded());
    Battle->SetActive(row->story_type == Table_Story_low::Battle);
}

void UIStory_List_ItemLowStory::ShowPictures() {
    const String image = Info()->LowStory->image;
    // A character's episode gets its own look once it is open. While locked it uses the normal
    // look with LockImage, the same as a locked episode of the main story.
    const bool ofCharacter = Info()->IsOpen() && Info()->StoryType != StoryRules::MainStory;
    Normal->SetActive(!ofCharacter);
    Character->SetActive(ofCharacter);
    if (!ofCharacter)
        return ShowSprite(Image_Mission, Info()->IsOpen() ? ResourceLoad::GetStoryMissionImage(image) : LockImage);

    // The cover's name is built on the finished name: "mission_image_fairy_1" leads to
    // "mission_image_fairy_1_cover".
    const String house = StoryRules::WithHouse("mission_image_!_1", image);
    ShowSprite(Image_Character, ResourceLoad::GetCharacterPotraitImage(image));
    ShowSprite(Image_CharacterMission, ResourceLoad::GetStoryMissionImage(house));
    ShowSprite(Image_CharacterMissionCover, ResourceLoad::GetStoryMissionImage(house + "_cover"));
}

void UIStory_List_ItemLowStory::OnClickImpl() {
    // Listeners get the table row and not the episode object, so the player's state does not
    // travel with it.
    SendMessage(Event_Story_LowstorySelect, Info()->LowStory);
}

void UIStory_List_LowStory::AddMessageListener() {
    UIListVertical::AddMessageListener();
    AddListener(Call_Tutorial_Story_PlayStory);
}

// The tutorial picks the first episode by sending the same message that a click on its card sends.
// With no slots nothing is sent.
void UIStory_List_LowStory::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListVertical::OnMessage(msgID, sender, data);
    if (msgID == Call_Tutorial_Story_PlayStory && !_slots.IsEmpty())
        SendMessage(Event_Story_LowstorySelect, _slots.First().As<Episode>()->LowStory);
}

// The episodes are built anew on each call, so rows that ListOf leaves out get no card.
void UIStory_List_LowStory::CreateList(const Ref<UIStory_List_ItemChapter_ChapterInfo>& chapter) {
    CreateSlots(Episode::ListOf(chapter->Story, chapter->UserData));
}

void UIStory_List_LowStory::CreateSlots(const List<Ref<Episode>>& episodes) {
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, episodes);
}

void UIStory_SelectedChapter::SetInfo(const Ref<Table_Story>& chapter) {
    const bool isMain = chapter->story_type == StoryRules::MainStory;
    Normal->SetActive(isMain);
    Character->SetActive(!isMain);
    Title->SetText(TextManager::GetText(chapter->title_name));
    // Both labels carry the same translated title, so the text is taken over from the first.
    ChapterName->SetText(Title->GetText());
    Chapter->SetText(Format(TextManager::GetText(chapter->chapter_name), chapter->id));
    // The main story has one picture and ends here; the lines below load the character and the
    // title picture of its house.
    if (isMain) return ShowSprite(Image_Chapter, ResourceLoad::GetStoryChapterImage(chapter->image));
    ShowSprite(Image_Character, ResourceLoad::GetCharacterIllustImage(chapter->image));
    ShowSprite(Image_CharacterChapter,
               ResourceLoad::GetStoryChapterImage(StoryRules::WithHouse("main_title_image_!_1", chapter->image)));
}

void UIStory_StoryWindow::AwakeImpl() {
    UIBase::AwakeImpl();
    ButtonClose->Clicked.Add(this, &UIStory_StoryWindow::OnClickClose);
}

// Switches the three parts and not the window's own object, so the window stays active while its
// content is hidden.
void UIStory_StoryWindow::SetOnOff(bool isOn) {
    ListObject->GetGameObject()->SetActive(isOn);
    TargetChapter->GetGameObject()->SetActive(isOn);
    ButtonClose->GetGameObject()->SetActive(isOn);
}

void UIStory_StoryWindow::SetChapterInfo(const Ref<UIStory_List_ItemChapter_ChapterInfo>& chapter) {
    _chapter = chapter;
    ListRefresh();
}

// Does nothing until a chapter has been set. Afterwards it can be called again to show rewards
// taken or episodes opened since, as the cards read the player's state anew.
void UIStory_StoryWindow::ListRefresh() {
    if (!_chapter) return;
    TargetChapter->SetInfo(_chapter->Story);
    ListObject->CreateList(_chapter);
}

// The window does not hide itself; it plays the sound and announces the wish to close.
void UIStory_StoryWindow::OnClickClose() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button_back);
    SendMessage(Event_Story_CloseStoryWindow);
}
