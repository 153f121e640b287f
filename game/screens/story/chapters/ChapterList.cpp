/*
 * Fills the horizontal list of chapters and draws its cards. SetUserData pairs each table row with
 * the player and shows the main story first; ApplyFilter then chooses which of these chapters get
 * cards. Whether a chapter is open, and the text of its condition, come from StoryRules, while its
 * episodes decide the mark for something new. A click is sent out as Event_Story_ChapterSeleclt
 * with the chapter as its data, and the cards listen to that message themselves.
 */
#include "game/screens/story/chapters/ChapterList.h"

#include "engine/scene/GameObject.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/TextManager.h"
#include "game/screens/story/chapters/StoryRules.h"
#include "game/tables/StoryTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

namespace {

using ChapterInfo = UIStory_List_ItemChapter_ChapterInfo;

constexpr int TutorialChapterID = 1;

} // namespace

bool ChapterInfo::IsMain() const {
    return Story->story_type == StoryRules::MainStory;
}

bool ChapterInfo::IsOpen() const {
    return StoryRules::IsReached(UserData, Story->story_type, Story->image, Story->story_condition);
}

// The chapter's id is put into the translated pattern.
String ChapterInfo::Caption() const {
    return Format(TextManager::GetText(Story->chapter_name), Story->id);
}

void UIStory_List_ItemChapter::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener({Event_Story_ChapterSeleclt, Call_Tutorial_Story_FirstChapter});
}

void UIStory_List_ItemChapter::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    // Any card's choice disables this button too, so a second chapter cannot be clicked after the
    // first. InfoCheck sets the button again from the chapter's lock.
    if (msgID == Event_Story_ChapterSeleclt) Button->Interactable = false;
    // The index is checked first, so that a card with a negative one never reads its data.
    if (msgID != Call_Tutorial_Story_FirstChapter || Index < 0) return;
    if (_data.As<ChapterInfo>()->Story->id == TutorialChapterID) OnClickImpl();
}

void UIStory_List_ItemChapter::OnClickImpl() {
    SendMessage(Event_Story_ChapterSeleclt, _data);
}

void UIStory_List_ItemChapter::UpdateInfo() {
    UIListItemBase::UpdateInfo();
    InfoCheck();
}

// Draws the card anew from its chapter and the player's present state, so it can be called again
// whenever that state changes.
void UIStory_List_ItemChapter::InfoCheck() {
    const Ref<ChapterInfo> info = _data.As<ChapterInfo>();
    const Ref<Table_Story> row = info->Story;
    const bool isOpen = info->IsOpen();
    Able[0]->SetActive(isOpen || !info->IsMain()); // a character shows through its lock
    Able[1]->SetActive(!isOpen);
    Button->Interactable = isOpen;
    TMP_Condition->SetText(
        StoryRules::DescribeCondition(info->UserData, row->story_type, row->image, row->story_condition));
    // The mark shows while at least one episode is open and its reward has not been taken.
    New->SetActive(UIStory_List_ItemLowStory_LowStoryInfo::ListOf(row, info->UserData).Exists([](const auto& episode) {
        return episode->IsOpen() && !episode->IsRewarded();
    }));

    Title->SetText(TextManager::GetText(row->title_name));
    Chapter->SetText(info->Caption());
    Nomal->SetActive(info->IsMain());
    Character->SetActive(!info->IsMain());
    // A main chapter needs a single picture and is done here; a character's chapter takes the
    // character and a title picture for the house.
    if (info->IsMain()) return ShowSprite(Image_Chapter, ResourceLoad::GetStoryChapterImage(row->image));
    ShowSprite(Image_Character, ResourceLoad::GetCharacterIllustImage(row->image));
    ShowSprite(Image_CharacterChapter,
               ResourceLoad::GetStoryChapterImage(StoryRules::WithHouse("main_title_image_!_1", row->image)));
}

// The chapters are built once for the player and kept, so changing the filter does not read the
// table again.
void UIStory_List_Chapter::SetUserData(const Ref<Data_User>& userData) {
    _chapters.Clear();
    for (const Ref<Table_Story>& row : Table_Manager::Instance()->GetDataList<Table_Story>()) {
        _chapters.Add(New<ChapterInfo>());
        _chapters.Last()->Story = row;
        _chapters.Last()->UserData = userData;
    }
    ApplyFilter(UIStory_TabControl_StoryFilter::Main);
}

void UIStory_List_Chapter::ApplyFilter(UIStory_TabControl_StoryFilter filter) {
    using enum UIStory_TabControl_StoryFilter;
    if (filter == Character) return CreateSlots(CharacterChapters());
    // A filter that is neither Main nor Character matches nothing, which leaves the list empty and
    // shows Empty.
    CreateSlots(_chapters.FindAll([&](const auto& chapter) { return filter == Main && chapter->IsMain(); }));
}

// Walks backwards and puts open chapters at the front and locked ones at the end. The open ones
// thus keep the table's order and the locked ones come out reversed: A open, B locked, C open, D
// locked gives A, C, D, B.
List<Ref<ChapterInfo>> UIStory_List_Chapter::CharacterChapters() const {
    const List<Ref<ChapterInfo>> listed;
    for (int index = _chapters.Count() - 1; index >= 0; --index) {
        const Ref<ChapterInfo> chapter = _chapters[index];
        if (chapter->Story->story_type != StoryRules::CharacterStory) continue;
        if (StoryRules::Owns(chapter->UserData, chapter->Story->image))
            listed.Insert(chapter->IsOpen() ? 0 : listed.Count(), chapter);
    }
    return listed;
}

void UIStory_List_Chapter::CreateSlots(const List<Ref<ChapterInfo>>& chapters) {
    _addContentSizeX = SlotSpace_X / 2;
    Refill({{SlotStart_X, SlotStart_Y}, {SlotSpace_X, SlotSpace_Y}, ListLine}, chapters);
    Empty->SetActive(chapters.IsEmpty());
}

// The parameter is left unnamed because it is not used.
void UIStory_List_Chapter::SlotsFade(bool) {}
