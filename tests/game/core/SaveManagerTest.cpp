/*
 * Checks under which name a value is stored and who can see it. Values of the device carry a fixed
 * prefix and exist without a login; the others carry the id stored under UserID, so they are
 * dropped while there is none and change with it. Lists are kept as one text joined by "#", and
 * the credential is encrypted before it reaches the disk. Some tests look into Preferences
 * directly, since SaveManager shows only the current user's values.
 */
#include "game/core/SaveManager.h"

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/files/Preferences.h"

using Key = SaveManager::Key;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

TEST(SaveManager, KeepsOnlyTheDevicesValuesBeforeALogin) {
    SaveManager::SetInt(Key::InGame_SpeedUp, 1);
    SaveManager::SetString(Key::Option_v3, "{}");
    SaveManager::SetInt("EnableGachas7", 2);
    SaveManager::SetInt(Key::AssetQuality, 1);

    // Writing without a user is no error: the value is dropped, and reading gives the caller's
    // default or an empty text.
    EXPECT_FALSE(SaveManager::HasKey(Key::InGame_SpeedUp));
    EXPECT_EQ(SaveManager::GetString(Key::Option_v3), "");
    EXPECT_EQ(SaveManager::GetInt("EnableGachas7", -1), -1);
    EXPECT_EQ(Preferences::GetInt("zaduri_z6AssetQuality"), 1);
}

TEST(SaveManager, EachUserHasValuesOfTheirOwn) {
    SaveManager::SetString(Key::UserID, "A");
    SaveManager::SetString(Key::Option_v3, "loud");
    SaveManager::SetInt("EnableGachas7", 2);
    SaveManager::SetInt(Key::Developer, 1);

    SaveManager::SetString(Key::UserID, "B");
    EXPECT_EQ(SaveManager::GetString(Key::Option_v3), "");
    EXPECT_EQ(SaveManager::GetInt("EnableGachas7", -1), -1);
    // The developer flag belongs to the device, so it survives the change of user.
    EXPECT_EQ(SaveManager::GetInt(Key::Developer, 0), 1);
    // Deletes B's entry only; A's value is still there under its own prefix.
    SaveManager::DeleteKey(Key::Option_v3);
    EXPECT_EQ(Preferences::GetString("AOption_v3"), "loud");
    EXPECT_EQ(Preferences::GetInt("AEnableGachas7"), 2);

    // Clears the values of all users, not just B's, and the login with them.
    SaveManager::DeleteAll();
    EXPECT_FALSE(Preferences::Has("AOption_v3"));
    EXPECT_FALSE(SaveManager::HasKey(Key::UserID));
}

TEST(SaveManager, ListsHoldEachItemOnce) {
    SaveManager::SetString(Key::UserID, "A");
    EXPECT_THAT(SaveManager::GetStringList(Key::ReadNotice), ElementsAre());
    // Items are compared whole: "7" is added although "77" contains it, and the second "7" is left
    // out.
    for (const char* item : {"77", "7", "7", "9"}) SaveManager::AddStringListItem(Key::ReadNotice, item);
    EXPECT_EQ(SaveManager::GetString(Key::ReadNotice), "77#7#9");
    EXPECT_FALSE(SaveManager::RemoveStringFromList(Key::ReadNotice, "5"));

    SaveManager::SetString(Key::ReadNotice, "7##8##9#7");
    EXPECT_THAT(SaveManager::GetStringList(Key::ReadNotice), ElementsAre("7", "", "8", "", "9", "7"));
    // Both 7s go, and so does the empty item that is then in front: "", 8, "" and 9 would join to
    // "#8##9", but "8##9" is stored.
    EXPECT_TRUE(SaveManager::RemoveStringFromList(Key::ReadNotice, "7"));
    EXPECT_EQ(SaveManager::GetString(Key::ReadNotice), "8##9");
}

TEST(SaveManager, TheCredentialOutlastsTheRunButIsNotReadableOnTheDisk) {
    SaveManager::SetString(Key::DID, "guest-device");
    SaveManager::SetString(Key::Credential, "open-sesame");
    // Brings the values to the disk, so that the files read below hold them.
    Preferences::Close();

    std::string stored;
    for (const String& file : Files::ListFiles(Folders::GetUser())) stored += Files::ReadText(file).Str();
    // The name of the key may be readable, its value may not. Finding the name also proves that
    // the right file was searched.
    EXPECT_THAT(stored, HasSubstr("zaduri_z6Credential"));
    EXPECT_THAT(stored, Not(HasSubstr("open-sesame")));
    EXPECT_EQ(SaveManager::GetString(Key::Credential), "open-sesame");

    SaveManager::DeleteKey(Key::Credential);
    EXPECT_EQ(SaveManager::GetString(Key::Credential), "");
    EXPECT_EQ(SaveManager::GetString(Key::DID), "guest-device");
}

TEST(SaveManager, ADamagedCredentialCountsAsNone) {
    // Text that is no Base64 and Base64 that holds no usable cipher text both read as an empty
    // credential, so damage leads to a new login and not to an exception.
    for (const char* damaged : {"not base64!", "AAAA", "AAAAAAAAAAAAAAAAAAAAAAAAAAAA"}) {
        Preferences::SetString("zaduri_z6Credential", damaged);
        EXPECT_EQ(SaveManager::GetString(Key::Credential), "") << damaged;
    }
}
