#pragma once

#include "game/screens/characters/CharacterView.h"
#include "game/ui/base/PendingRequest.h"

/// What the pages of awakening and rebirth do alike: ask the server, and open the result to the character's cheer.
class UpgradeTab : public CharacterView {
protected:
    void OnDisable() override;

    /// `resultMessage` hands the character to `resultScreen`.
    void Request(const Ref<Network::Packet_Base>& packet, const String& resultScreen, MessageID resultMessage);

private:
    Ref<PendingRequest> _request = New<PendingRequest>();
};
