#pragma once

#include "game/ui/base/UIBase.h"

class Button;
class Image;
class Label;
class Table_Album;
class UIPhotoBook_Item;

/// The collection's page for the pictures of the story. Each opens with the reward of an episode.
class UIPhotoBook : public UIBase {
public:
    class ECGInfo : public Object {
    public:
        Ref<Table_Album> TableAlbum;
        bool IsLock = false;
    };

    Ref<Label> TMP_Count;
    List<Ref<UIPhotoBook_Item>> Items; // one page
    Ref<Button> Button_Pre;
    Ref<Button> Button_Next;

    /// The page is switched off when its screen is handed the player's data.
    void SetUserInfo(const Ref<Data_User>& userData);

protected:
    void AwakeImpl() override;
    void AddMessageListener() override;
    void OnMessage(MessageID msgID, const Any& sender, const Any& data) override;

private:
    List<Ref<ECGInfo>> OpenPictures() const;
    void TurnPage(int step);
    void ShowPage();

    List<Ref<ECGInfo>> _listECG;
    int _curIndex = 0; // of the page's first picture
};

class UIPhotoBook_Item : public MessageListener {
public:
    Ref<Label> TMP_Name;
    Ref<Image> Image_ECG;
    Ref<Button> Button_ECG;
    Ref<GameObject> Dim;

    /// None hides the card.
    void SetInfo(const Ref<UIPhotoBook::ECGInfo>& info);

protected:
    void AwakeImpl() override;

private:
    void OnClickPicture();

    Ref<UIPhotoBook::ECGInfo> _info;
};
