#pragma once

#include "engine/object/String.h"

namespace Network {

/// The server's result codes. The positive ones are also HTTP statuses.
class ErrorCode {
public:
    static constexpr int kSuccess = 0;
    static constexpr int kUnauthorized = 401;
    static constexpr int kTooManyRequests = 429;
    static constexpr int kInternalServerError = 500;
    static constexpr int kServerMaintenance = 503;
    static constexpr int kUnknownError = -1;
    static constexpr int kWrongDataId = -2;
    static constexpr int kBlockedUser = -12;
    static constexpr int kNameAlreadyTaken = -22;
    static constexpr int kNotEnoughGold = -102;
    static constexpr int kNotEnoughCash = -103;
    static constexpr int kNotEnoughHeart = -104;
    static constexpr int kNotEnoughItem = -107;
    static constexpr int kNotEnoughPCash = -116;
    static constexpr int kMaxHeroRankLevel = -621;
    static constexpr int kNotEnoughItemAmount = -622;
    static constexpr int kHaveEquiped = -623;
    static constexpr int kNotEquipEnoughLevel = -624;
    static constexpr int kHaveEquipAll = -625;
    static constexpr int kHaveNotConditionEquip = -626;
    static constexpr int kHaveEquipMaxEnhanceLevel = -627;

    /// What the player is told of a code that has no reaction of its own.
    static String GetText(int code);

    /// Tells the player at once. The button quits if that ends the game, as a code does that leaves it out of step with
    /// the server.
    static void ShowDialog(int code, const String& text, bool endsGame = false);
};

} // namespace Network
