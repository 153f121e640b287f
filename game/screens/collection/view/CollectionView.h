#pragma once

#include "game/screens/characters/CharacterView.h"

// The bases of the parts of the collection's character view, which one message tells whom to show. That character may
// be a record of its table row alone.

class CollectionView : public CharacterView {
protected:
    List<MessageID> CharacterMessages() const override;
};

class CollectionButton : public CharacterButton {
protected:
    List<MessageID> CharacterMessages() const override;
};
