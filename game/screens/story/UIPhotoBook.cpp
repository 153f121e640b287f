/*
 * Stores the player's data in the page and refreshes nothing.
 */
#include "game/screens/story/UIPhotoBook.h"

void UIPhotoBook::SetUserInfo(const Ref<Data_User>& userData) {
    _userData = userData;
}
