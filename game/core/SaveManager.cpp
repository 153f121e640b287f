/*
 * Maps each key to a name in the device's `Preferences` and reads or writes the value there. That
 * name is a prefix plus the key's own name: `SaveVersion` for the keys in `DeviceKeys`, the stored
 * user id for the rest, so storing another `UserID` switches all of a user's values at once.
 * Writes that find no prefix are dropped without a word. The credential alone is sealed on its way
 * in and unsealed on its way out, and lists are plain texts that go through `GetString` and
 * `SetString`.
 */
#include "game/core/SaveManager.h"

#include "engine/device/Device.h"
#include "engine/files/Cipher.h"
#include "engine/files/Preferences.h"
#include "engine/object/Enum.h"
#include "engine/text/Strings.h"

namespace {

using Key = SaveManager::Key;

// `UserID` must stay in here: `PrefixOf` reads it through `GetString`, which asks `PrefixOf`
// again, and only the device's prefix ends that circle.
constexpr Key DeviceKeys[] = {Key::Developer,        Key::DID,          Key::UserID,
                              Key::Credential,       Key::ContentInfo,  Key::ContentInfo_normal,
                              Key::ContentInfo_high, Key::AssetQuality, Key::AssetQualityChange};

constexpr const char* ItemSeparator = "#";
constexpr int VectorSize = 16;

/// Empty for a user's key while nobody is logged in.
String PrefixOf(Key key) {
    const bool ofDevice = std::ranges::find(DeviceKeys, key) != std::end(DeviceKeys);
    return ofDevice ? SaveManager::SaveVersion : SaveManager::GetString(Key::UserID);
}

String StoredName(Key key) {
    return PrefixOf(key) + EnumName(key);
}

/// Made from the machine's own secret, which stands neither in the store nor in the program.
Bytes SealingKey() {
    return ToBytes(Device::GetSecret());
}

/// A fresh vector, then the cipher text, as Base64.
String Seal(const String& secret) {
    const Bytes sealed = SecureRandomBytes(VectorSize);
    // The vector is handed over before `AddRange` makes `sealed` longer, so the encryption sees
    // just the 16 random bytes.
    sealed.AddRange(Aes::Encrypt(ToBytes(secret), SealingKey(), sealed));
    return Base64::Encode(sealed);
}

/// What was sealed on another machine, or is damaged, counts as never stored: the player then logs in again.
String Unseal(const String& stored) {
    try {
        const Bytes sealed = Base64::Decode(stored);
        // With fewer than 16 bytes `substr(VectorSize)` below would throw `std::out_of_range`,
        // which the `catch` does not take.
        if (sealed.Count() <= VectorSize) return "";
        const std::string_view bytes = AsText(sealed);
        return AsText(
            Aes::Decrypt(ToBytes(bytes.substr(VectorSize)), SealingKey(), ToBytes(bytes.substr(0, VectorSize))));
    } catch (const FormatError&) {
        return "";
    }
}

// "a" and then "b" give "a#b". Without the case for an empty list the text would begin with "#".
// An item must not hold "#" itself, or it is read back as two.
String Appended(const String& list, const String& item) {
    return list.IsEmpty() ? item : list + ItemSeparator + item;
}

} // namespace

String SaveManager::GetString(Key key) {
    const String stored = Preferences::GetString(StoredName(key));
    return key == Key::Credential ? Unseal(stored) : stored;
}

void SaveManager::SetString(Key key, const String& value) {
    if (PrefixOf(key).IsEmpty()) return;
    Preferences::SetString(StoredName(key), key == Key::Credential ? Seal(value) : value);
}

int SaveManager::GetInt(Key key, int defalutValue) {
    return Preferences::GetInt(StoredName(key), defalutValue);
}

void SaveManager::SetInt(Key key, int value) {
    if (!PrefixOf(key).IsEmpty()) Preferences::SetInt(StoredName(key), value);
}

int SaveManager::GetInt(const String& key, int defalutValue) {
    return Preferences::GetInt(GetString(Key::UserID) + key, defalutValue);
}

void SaveManager::SetInt(const String& key, int value) {
    const String user = GetString(Key::UserID);
    if (!user.IsEmpty()) Preferences::SetInt(user + key, value);
}

bool SaveManager::HasKey(Key key) {
    return Preferences::Has(StoredName(key));
}

void SaveManager::DeleteKey(Key key) {
    Preferences::Delete(StoredName(key));
}

// The stored `UserID` goes too, so values of a user are not written again until one is set.
void SaveManager::DeleteAll() {
    Preferences::DeleteAll();
}

List<String> SaveManager::GetStringList(Key key) {
    const String list = GetString(key);
    return list.IsEmpty() ? List<String>() : Strings::Split(list, ItemSeparator);
}

bool SaveManager::ContainsStringListItem(Key key, const String& value) {
    return GetStringList(key).Contains(value);
}

void SaveManager::AddStringListItem(Key key, const String& value) {
    if (!ContainsStringListItem(key, value)) SetString(key, Appended(GetString(key), value));
}

// "a#b#a" without "a" becomes "b". The text is written back even when nothing matched, and taking
// out the last item stores an empty text rather than deleting the key.
bool SaveManager::RemoveStringFromList(Key key, const String& value) {
    const List<String> items = GetStringList(key);
    String rest = "";
    for (const String& item : items)
        if (item != value) rest = Appended(rest, item);
    SetString(key, rest);
    return items.Contains(value);
}
