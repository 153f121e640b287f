/*
 * Turns a JSON file of animator states into a set of clips. Each member of the top object becomes
 * one clip, and its keys, events and length go through a single reader for that state.
 */
#include "engine/anim/ClipSet.h"

#include "engine/anim/Clip.h"
#include "engine/anim/JsonPlace.h"
#include "engine/types/JsonReader.h"

using Internal::Clip;
using Internal::JsonPlace;

namespace {

Ref<Clip> ReadClip(const JsonPlace& state, const JsonPlace& file) {
    state.AllowOnly({"objects", "events", "loop", "length", "ease", "next", "trigger"});
    const Ref<Clip> clip = New<Clip>();
    clip->loops = state.Get("loop", false);
    clip->trigger = state.Get("trigger", String());
    clip->next = state.Get("next", String());
    // The name is sought in the whole file, so a state may lead to one written further down.
    if (!clip->next.IsNone() && !file.Find(clip->next)) state.Find("next")->Reject("there is no such state");

    Internal::TimelineReader reader(state);
    for (const JsonPlace& object : state.GetMembersOf("objects"))
        for (const JsonPlace& keys : object.GetMembers()) clip->channels.emplace_back(object.GetName(), keys, reader);
    // Must follow the channels: without a "length", the latest time they and the events reached
    // becomes the clip's.
    reader.Finish(*clip);
    clip->length = std::max(clip->length, Clip::ShortestLength);
    return clip;
}

} // namespace

Ref<ClipSet> ClipSet::Load(const String& path) {
    return Resources::Load<ClipSet>(path, {".clips.json"}, [](const std::filesystem::path& file) {
        const boost::json::value document = ParseJsonDocument(ReadWholeFile(file), true);
        const JsonPlace states(document);
        const Ref<ClipSet> set = New<ClipSet>();
        for (const JsonPlace& state : states.GetMembers()) set->_clips.Add(ReadClip(state, states));
        return set;
    });
}
