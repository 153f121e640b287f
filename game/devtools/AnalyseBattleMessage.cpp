/*
 * Records message deliveries as text, so they can be looked through after the objects involved are
 * gone. The constructor hooks AddAnalysisInfo to the bus, and while Start is set a delivery with
 * receivers becomes one MessageAnalysisData in _infos. A record whose id name holds the filter
 * text also goes into filter_data, which is rebuilt from _infos when the filter changes. The
 * helpers at the top turn senders, receivers and data of unknown type into names.
 */
#include "game/devtools/AnalyseBattleMessage.h"

#include "engine/files/Resources.h"
#include "engine/object/Enum.h"
#include "engine/object/Log.h"
#include "engine/object/RunInstance.h"
#include "engine/scene/GameObject.h"
#include "engine/task/Time.h"
#include "engine/text/Strings.h"
#include "game/core/bus/MessageManager.h"
#include "game/net/Packet_Base.h"

namespace MessageAnalysis {

namespace {

constexpr char NoSender[] = " No Sender";
constexpr char NoData[] = "Nothing";

String TypeNameOf(const Any& value, const String& ifNone) {
    return value ? String(value.GetType()->GetName()) : ifNone;
}

/// None for what is no object of the engine.
String ObjectNameOf(const Any& value) {
    if (const auto object = value.As<GameObject>()) return object->GetName();
    // A component is listed under the name of the game object it sits on.
    if (const auto component = value.As<Component>()) return component->GetGameObject()->GetName();
    if (const auto asset = value.As<Asset>()) return asset->GetName();
    return nullptr;
}

// Goes from the most telling description to the least: packet id, text, plain value, element type
// of a list, object name, and at last the bare type name. The order matters, because a packet or a
// list would otherwise fall through to a less exact case.
String Describe(const Any& data) {
    if (!data) return NoData;
    const TypeInfo& type = *data.GetType();
    const auto with = [&](std::string_view label, const String& detail) {
        return fmt::format("{}\n\t {}:{}", type.GetName(), label, detail);
    };

    if (const auto packet = data.As<Network::Packet_Base>()) return with("packet_id", EnumName(packet->PacketID));
    if (data.Is<String>()) return with("string", data.ToString());
    // What is not a handle is a plain value, so its own text can be shown.
    if (!type.IsHandle()) return with("value", data.ToString());
    // A list is described by the type of its elements, not by its contents.
    if (type.GetKind() == TypeKind::List) return with("element", type.GetElement()->GetFullName());
    if (const String name = ObjectNameOf(data); !name.IsNone()) return with("GameObject", name);
    return type.GetName();
}

} // namespace

MessageAnalysisData::Relations::Relations(const Any& sender, const Any& receiver, const Any& data)
    : SenderName(TypeNameOf(sender, NoSender)), ReceiverName(TypeNameOf(receiver, "No reciever")),
      DataType(TypeNameOf(data, NoData)) {
    // For a receiver that is no component the name keeps its empty default.
    if (receiver.As<Component>()) GameObjectName = ObjectNameOf(receiver);
}

MessageAnalysisData::MessageAnalysisData(::MessageID msg, const Any& sender, const Any& data, int time)
    : MessageID(msg), SenderName(TypeNameOf(sender, NoSender)), Time(time), DataType(Describe(data)) {
    const String name = EnumName(msg);
    // "Event" is looked for first, so a name that holds both words, such as Call_InputEvent_Lock,
    // is 1 and not 2.
    MessageType = Strings::Contains(name, "Event") ? 1 : Strings::Contains(name, "Call") ? 2 : 0;
    _sender_info = fmt::format("{}\n\t{}\n\t FrameCount: {}", name, SenderName, time);
}

void MessageAnalysisData::AddReveiver(const Any& reciever) {
    if (!reciever) return;
    String name = reciever.GetType()->GetName();
    // The type name alone would not tell apart two components of one type on different objects.
    if (reciever.As<Component>()) name += "\t|||\t obj:" + ObjectNameOf(reciever).Str();
    // Count and name list grow together, after the test for none, so they agree.
    ++_receiver_count;
    ReceiversNames.Add(name);
}

int MessageAnalysisData::GetReceiverCount() const {
    return _receiver_count;
}

AnalyseBattleMessage::AnalyseBattleMessage() {
    // Hooked up once at creation. Switching Start off leaves the hook in place and makes the
    // handler return early.
    MessageManager::Delivering.Add(this, &AnalyseBattleMessage::AddAnalysisInfo);
}

Ref<AnalyseBattleMessage> AnalyseBattleMessage::Instance() {
    return RunInstance<AnalyseBattleMessage>();
}

List<Ref<MessageAnalysisData>> AnalyseBattleMessage::Infos() const {
    return _infos;
}

List<Ref<MessageAnalysisData>> AnalyseBattleMessage::FilterInfos() const {
    return filter_data;
}

int AnalyseBattleMessage::GetDataIndex(const Ref<MessageAnalysisData>& data) const {
    return _infos.IndexOf(data);
}

void AnalyseBattleMessage::SetStart(bool start) {
    Start = start;
}

void AnalyseBattleMessage::SetFilterString(const String& filter) {
    // Stores the new text and compares the old one in a single step; an unchanged filter keeps the
    // list as it is.
    if (std::exchange(_filter_string, filter) == filter) return;
    filter_data.Clear();
    for (const auto& info : _infos)
        if (PassesFilter(info)) filter_data.Add(info);
}

void AnalyseBattleMessage::AddAnalysisInfo(MessageID mes_id, const Any& sender, const Any& data) {
    if (!Start) return;
    // Receivers are looked up at the time of the delivery, so later changes to the listeners do
    // not alter the record.
    const List<Ref<Object>> receivers = MessageManager::Instance()->GetReceivers(mes_id);
    if (receivers.IsEmpty()) return;
    const auto info = New<MessageAnalysisData>(mes_id, sender, data, Time::GetFrame());
    _infos.Add(info);
    for (const Ref<Object>& receiver : receivers) info->AddReveiver(receiver);
    // An empty filter would match every name, so it is ruled out here; without a filter new
    // records go to _infos alone.
    if (!_filter_string.IsEmpty() && PassesFilter(info)) filter_data.Add(info);
}

// Both lists are emptied together, so no filtered record outlives its entry in _infos. The filter
// text and Start stay, and recording goes on.
void AnalyseBattleMessage::Clear() {
    _infos.Clear();
    filter_data.Clear();
}

void AnalyseBattleMessage::SaveToFile() {
    Log::Warning("not implement");
}

bool AnalyseBattleMessage::PassesFilter(const Ref<MessageAnalysisData>& info) const {
    // Looks at the name of the id only, not at sender or data: "Scene" finds Call_Scene_Load.
    return Strings::Contains(EnumName(info->MessageID), _filter_string);
}

} // namespace MessageAnalysis
