/*
 * Draws one character's card, opens the information screen on a tap and keeps the notice mark
 * current. UpdateInfo takes the character out of the generic _data and stores it; the tap and the
 * mark work from that stored reference and do nothing while it is null. A notice update redraws
 * the mark alone, not the whole card.
 */
#include "game/screens/characters/list/UICharacterManagement_ListItem.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/content/ResourceLoad.h"
#include "game/core/GameUtil.h"
#include "game/core/SaveManager.h"
#include "game/player/analytics/GameAnalyticsManager.h"
#include "game/player/characters/Data_Character_Zovurari.h"
#include "game/screens/characters/CharacterMarks.h"
#include "game/screens/characters/CharacterOrder.h"
#include "game/ui/badges/UICommonContentNotice.h"
#include "game/ui/stack/OpenScreen.h"
#include "game/ui/widgets/Pictures.h"

using enum MessageID;

void UICharacterManagement_ListItem::AddMessageListener() {
    UIListItemBase::AddMessageListener();
    AddListener(Call_ContentNotice_Update);
}

void UICharacterManagement_ListItem::OnMessage(MessageID msgID, const Any& sender, const Any& data) {
    UIListItemBase::OnMessage(msgID, sender, data);
    if (msgID == Call_ContentNotice_Update) UpdateMark();
}

void UICharacterManagement_ListItem::OnClickImpl() {
    if (!_zovurariData) return;
    // The choice is reported under the character's ID, so ID 12 gives CharacterID12.
    GameAnalyticsManager::Instance()->DesignEvent(GameAnalyticsManager::Event1::Management,
                                                  GameAnalyticsManager::Event2::Choice,
                                                  Format("CharacterID{0}", _zovurariData->ID()));
    // The character travels with the opening as message data, so the screen need not look it up.
    OpenBehindCurtain(WindowUIName::CharacterInfo, {{Event_CharacterInfo_ZovurariData, _zovurariData}});
}

void UICharacterManagement_ListItem::UpdateInfo() {
    _zovurariData = _data.As<Data_Character_Zovurari>();
    // If _data holds no character, the card keeps its former look, but taps and mark updates stop
    // as well.
    if (!_zovurariData) return;
    const Data_Character_Zovurari& character = *_zovurariData;
    const int grade = int(character.Grade());
    const int affiliation = int(character.AffiliationType());

    Back->Sprite = SpriteOfStep(BackSprites, grade);
    Potrait->Sprite = ResourceLoad::GetCharacterPotraitImage(character.ResourceKey());
    // The two conditions are opposites, so exactly one of the frames is on.
    PotraitCover1->SetActive(character.Grade() == Type_ZovurariGrade::UR);
    PotraitCover2->SetActive(character.Grade() != Type_ZovurariGrade::UR);
    Level->SetText(FormatValue(character.Level));
    Name->SetText(character.Name());
    // Grades count from 1 and the list from 0, so grade 3 takes NameColors[2]. A grade without an
    // entry is written in white.
    Name->SetColor(NameColors.HasIndex(grade - 1) ? NameColors[grade - 1] : Color::White);
    AffiliationName->SetText(GameUtil::GetContentName(Type_ContentResources::Affiliation, affiliation));
    ShowSprite(AffiliationIcon, SpriteOfStep(AffiliationSprites, affiliation));
    Bookmark->SetActive(CharacterOrder::IsFavorite(character.ID()));
    ShowGradeMark(Grade, GradeSprites, character);
    ShowAwakenMark(Awaken, AwakenSprites, character);
    ShowStars(Rebirth, character.Rebirth);
    UpdateMark();
}

void UICharacterManagement_ListItem::UpdateMark() {
    if (!_zovurariData) return;
    using enum SaveManager::Key;
    // The saved lists hold strings, so the ID is turned into text before it is looked up.
    const String id = FormatValue(_zovurariData->ID());
    NoticeMark->SetForceVisible(true);
    // Being in one of the three lists is enough for the warning: ready to awaken, ready for
    // rebirth, or new.
    NoticeMark->SetVisibleWarning(SaveManager::ContainsStringListItem(ReadyAwakeZovuraris, id) ||
                                  SaveManager::ContainsStringListItem(ReadyRebirthZovuraris, id) ||
                                  SaveManager::ContainsStringListItem(NewZovuraris, id));
}
