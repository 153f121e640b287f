/*
 * Returns the same single message from both bases, so that views and buttons change character
 * together.
 */
#include "game/screens/collection/view/CollectionView.h"

List<MessageID> CollectionView::CharacterMessages() const {
    return {MessageID::Call_CollectionCharacterInfo_SetZovurariData};
}

List<MessageID> CollectionButton::CharacterMessages() const {
    return {MessageID::Call_CollectionCharacterInfo_SetZovurariData};
}
