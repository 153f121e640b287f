#pragma once

// What the guild's screens have in common.

#include "engine/text/DateTime.h"
#include "game/net/lobby/GuildPackets.h"
#include "game/ui/base/Timing.h"

class Button;
class Data_Guild;
class Image;
class Label;
class UIProgressBarBase;

/// Posts a guild request whose one argument is a text.
template <class Packet>
void RequestGuild(const String& argument) {
    const auto packet = New<Packet>();
    packet->SetRequestObject_String(argument);
    SendTimed(Timing::NextFrame, MessageID::Request_Net_Guild, packet);
}

/// Whether the message ends a request without success. One that could not be sent, or whose answer could not be read,
/// comes back as an error of the network rather than of the guild.
bool IsGuildFailure(MessageID msgID, const Any& data);

void PlayGuildClick();

// These take the keys of texts. A dialog's `subject` is a name, which stands in a line above the text.
void ShowGuildToast(const String& key);
void ShowGuildNotice(const String& titleKey, const String& textKey);
void AskGuildQuestion(const String& titleKey, const String& subject, const String& textKey,
                      const Callback<void()>& onYes);

/// What a player has written, for a rich label: whatever looks like a tag in it is shown as it is.
String WithoutTagEffects(const String& text);

/// Leaves the image as it is for a character that has no row.
void ShowProfileHero(const Ref<Image>& image, int characterID);
/// The experience within the guild's level.
void ShowGuildExp(const Ref<Data_Guild>& guild, const Ref<Label>& label, const Ref<UIProgressBarBase>& bar);
/// In whole minutes, hours or days.
String ToAgeText(TimeSpan age);
/// A text with places for hours, minutes and seconds.
String ToWaitText(const String& key, int seconds);

/// Shows one of several texts in a label, and steps through them round and round.
class GuildSelector : public Object {
public:
    /// Public, or by approval.
    static Ref<GuildSelector> OfShapes();
    /// Of the least level that may join.
    static Ref<GuildSelector> OfLimits();

    static String ShapeKey(bool isPublic);
    /// None for a level that is not on offer.
    static String LimitKey(int userLevel);

    explicit GuildSelector(const List<String>& keys);

    /// The label takes each key as its name, and so follows the language.
    void Bind(const Ref<Label>& label);
    void BindButtons(const Ref<Button>& previous, const Ref<Button>& next);
    void Select(int index);
    /// The first for a key that it lacks.
    void SelectKey(const String& key);
    void Step(int step);
    /// The same, with a click.
    void OnClickArrow(int step);

    bool IsPublic() const;
    int UserLevel() const;

private:
    List<String> _keys;
    int _index = 0;
    Ref<Label> _label;
};
