/*
 * Shows one world as open or locked and leads to its stage list. `SiteID` picks both the table row
 * and the user's record, which `SetWorldInfo` fetches again at each change of the user data.
 * Between those changes, a finished search renews only the percentage, and a heart event is merely
 * kept until `EnterStage` hands it on. The site's button and the tutorial's message both end in
 * `EnterStage`.
 */
#include "game/screens/world/UIWorld_Site.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/content/audio/Audio.h"
#include "game/core/TextManager.h"
#include "game/net/packets/WorldPackets.h"
#include "game/player/Data_User.h"
#include "game/player/world/Data_World.h"
#include "game/screens/world/StageEntry.h"
#include "game/screens/world/WorldViews.h"
#include "game/tables/StageTables.h"
#include "game/tables/Table_Manager.h"
#include "game/ui/dialogs/Dialogs.h"
#include "game/ui/navigation/UIStage_List_WorldInfo.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UIWorld_Site::AddMessageListener() {
    UIBase::AddMessageListener();
    AddListener({Response_Net_Packet, Response_GameEvent_List, Call_Tutorial_EnterSite});
    Button_Lock->Clicked.Add(this, &UIWorld_Site::OnClickLock);
}

void UIWorld_Site::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIBase::OnMessage(msgID, sender, data);
    switch (msgID) {
    case Response_Net_Packet:
        // Only the packet's type is tested, not its world, so the search of another world
        // refreshes this label too.
        if (data.As<Network::Packet_WorldSearchComplete>()) SetSearchPercent();
        break;
    case Response_GameEvent_List: _eventInfo = FindRunningEvent(data, Type_GameEvent::HeartReduce); break;
    case Call_Tutorial_EnterSite:
        // The call reaches each site; the one whose id it carries responds.
        if (data.As<int>() == SiteID) EnterStage();
        break;
    default: break;
    }
}

void UIWorld_Site::SetUserData(const Ref<Data_User>&) {
    SetWorldInfo();
}

void UIWorld_Site::UpdateUserData(const Ref<Data_User>&) {
    SetWorldInfo();
}

void UIWorld_Site::SetWorldInfo() {
    if (!_userData) return;
    _tableWorld = Table_Manager::Instance()->GetData<Table_World>(SiteID);
    // A site without a row in the table hides itself. This has to come before the lines below and
    // `IsOpen`, which read the row unchecked.
    if (!_tableWorld) return GetGameObject()->SetActive(false);
    _dataWorld = _userData->GetWorldData(SiteID);

    for (const Ref<Label>& level : Level) {
        level->SetText(FormatValue(_tableWorld->local_enter_level));
        // If the world asks for level 10, a player of level 9 sees it in red and one of level 10
        // in white.
        level->SetColor(_userData->Level < _tableWorld->local_enter_level ? Color::Red : Color::White);
    }
    for (const Ref<Label>& name : Name) name->SetText(NumberedWorldName(_tableWorld));
    Enable->SetActive(IsOpen());
    Disable->SetActive(!IsOpen());
    ShowSprite(Mark, SpriteOfStep(AffiliationMark, _tableWorld->local_affiliation));
    EnableSiteIcon->Sprite = DisableSiteIcon->Sprite = ResourceLoad::GetIcon(_tableWorld->local_image);
    SetSearchPercent();
}

bool UIWorld_Site::IsOpen() const {
    if (_userData->Level < _tableWorld->local_enter_level) return false;
    // Besides the level, a world needs the last Beginner stage of the world before it: world 3
    // waits for that of world 2. World 1 has no gate, and a world whose predecessor has no such
    // stage counts as ungated.
    const Ref<Table_Stage> gate = SiteID > 1 ? FindLastStage(SiteID - 1, Type_Stage::Beginner) : nullptr;
    return !gate || HasCleared(_userData, gate);
}

void UIWorld_Site::SetSearchPercent() {
    // Without a record of the world, the label keeps its text.
    if (_dataWorld) SearchPercent->SetText(Format("{0}%", _dataWorld->Progress));
}

void UIWorld_Site::EnterStage() {
    const auto world = New<UIStage_List_WorldInfo>();
    world->WorldID = SiteID;
    // Null if no heart event is known, so the receiver has to allow for that.
    world->EventInfo = _eventInfo;
    OpenBehindCurtain(WindowUIName::Stage, {{Event_StageLobby_Enter, world}});
}

void UIWorld_Site::OnClickLock() {
    SendMessage(Call_Audio_PlayFX, Audio::ui_button);
    // The row is null until `SetWorldInfo` has found it; a click before then only makes the sound.
    if (_tableWorld) ShowToast(TextManager::GetText(_tableWorld->limit_string));
}

void UIWorld_Button_Site::OnClickImpl() {
    // The site is looked up at each click, so the button has to sit within a `UIWorld_Site` in the
    // hierarchy.
    GetComponentInParent<UIWorld_Site>()->EnterStage();
}
