/*
 * Lists the album's pictures in pages of cards and opens the chosen one in the viewer. AwakeImpl
 * builds one entry per table row and settles its lock from the player's data, and ShowPage hands
 * the entries of the current page to the cards. A click on an open card comes back as
 * Event_PhothBook_Select_ECG, and the page answers it by opening the viewer with the unlocked
 * pictures.
 */
#include "game/screens/story/album/UIPhotoBook.h"

#include "engine/files/Resources.h"
#include "engine/scene/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/player/Data_User.h"
#include "game/screens/story/album/UIECGViewer.h"
#include "game/tables/CharacterTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/stack/WindowUIName.h"

using enum MessageID;

// Must be called before AwakeImpl runs, because the locks are worked out there and are not renewed
// when the data changes here.
void UIPhotoBook::SetUserInfo(const Ref<Data_User>& userData) {
    _userData = userData;
}

void UIPhotoBook::AwakeImpl() {
    UIBase::AwakeImpl();
    Button_Pre->Clicked.Add(this, [this] { TurnPage(-1); });
    Button_Next->Clicked.Add(this, [this] { TurnPage(1); });

    for (const Ref<Table_Album>& row : Table_Manager::Instance()->GetDataList<Table_Album>()) {
        _listECG.Add(New<ECGInfo>());
        _listECG.Last()->TableAlbum = row;
        _listECG.Last()->IsLock =
            row->open_condition != 0 && !(_userData && _userData->CheckRewardedStory(row->open_condition));
    }
    TMP_Count->SetText(fmt::format("{}/{}", OpenPictures().Count(), _listECG.Count()));
    ShowPage();
}

void UIPhotoBook::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener(Event_PhothBook_Select_ECG);
}

void UIPhotoBook::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    if (msgID != Event_PhothBook_Select_ECG) return;
    const auto pictures = New<UIECGViewer::ECGInfo>();
    pictures->ListECG = OpenPictures();
    // The index counts within the unlocked pictures, not the whole album, since the viewer turns
    // through that list. A picture missing from it gives a negative index and opens nothing.
    pictures->Index = pictures->ListECG.IndexOf(data.As<ECGInfo>());
    if (pictures->Index >= 0) OpenScreen(WindowUIName::ECGViewer, {{Event_ECGViewer_Enter, pictures}});
}

List<Ref<UIPhotoBook::ECGInfo>> UIPhotoBook::OpenPictures() const {
    return _listECG.FindAll([](const Ref<ECGInfo>& picture) { return !picture->IsLock; });
}

// Wraps at both ends and lands on a page's first picture. With 14 pictures and 6 cards there are
// 13 / 6 + 1 = 3 pages; from index 12 a step of 1 gives (2 + 1 + 3) % 3 * 6 = 0, and from 0 a step
// of -1 gives 12. An empty album counts as one page. Items must not be empty, as its size is the
// divisor.
void UIPhotoBook::TurnPage(int step) {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    const int size = Items.Count();
    const int pages = std::max(_listECG.Count() - 1, 0) / size + 1;
    _curIndex = (_curIndex / size + step + pages) % pages * size;
    ShowPage();
}

void UIPhotoBook::ShowPage() {
    for (int card = 0; card < Items.Count(); ++card)
        Items[card]->SetInfo(_listECG.HasIndex(_curIndex + card) ? _listECG[_curIndex + card] : nullptr);
    // Comes after the cards have been refilled, when they no longer hold the pictures they just
    // replaced.
    Resources::ReleaseUnused();
}

void UIPhotoBook_Item::AwakeImpl() {
    MessageListener::AwakeImpl();
    Button_ECG->Clicked.Add(this, &UIPhotoBook_Item::OnClickPicture);
}

void UIPhotoBook_Item::SetInfo(const Ref<UIPhotoBook::ECGInfo>& info) {
    _info = info;
    GetGameObject()->SetActive(bool(info));
    // A hidden card keeps its former texts and picture until it is given an entry again.
    if (!info) return;
    TMP_Name->SetText(TextManager::GetText(info->TableAlbum->string_name));
    Image_ECG->Sprite = ResourceLoad::GetStoryBackgroundImage(info->TableAlbum->resource_name);
    Dim->SetActive(info->IsLock);
}

void UIPhotoBook_Item::OnClickPicture() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // A locked picture answers with its hint; an open one is announced for the page to handle.
    if (_info->IsLock) ShowToast(TextManager::GetText(_info->TableAlbum->string_lock));
    else SendMessage(Event_PhothBook_Select_ECG, _info);
}
