#pragma once

#include "engine/object/Any.h"
#include "engine/object/List.h"
#include "game/core/bus/MessageID.h"

namespace MessageAnalysis {

/// One delivery of a message, in texts alone: it keeps nothing alive.
class MessageAnalysisData : public Object {
public:
    class Relations : public Object {
    public:
        String SenderName;
        String ReceiverName;
        String DataType;
        String GameObjectName = ""; // of a receiver that is a component

        Relations(const Any& sender, const Any& receiver, const Any& data);
    };

    ::MessageID MessageID;
    String SenderName;
    int Time; // the frame
    String DataType;
    List<String> ReceiversNames;
    List<Ref<Relations>> RelationInfos;
    int MessageType; // 1 for an event, 2 for a call, else 0

    MessageAnalysisData(::MessageID msg, const Any& sender, const Any& data, int time);

    /// None is not counted.
    void AddReveiver(const Any& reciever);
    int GetReceiverCount() const;

private:
    String _sender_info;
    int _receiver_count = 0;
    String _content = "";
};

/// Records what the bus delivers to whom, while it is switched on. Its lists grow until they are cleared.
class AnalyseBattleMessage : public Object {
public:
    bool Start = false;

    AnalyseBattleMessage();
    static Ref<AnalyseBattleMessage> Instance();

    List<Ref<MessageAnalysisData>> Infos() const;
    /// Those whose id holds the filter's text.
    List<Ref<MessageAnalysisData>> FilterInfos() const;
    /// -1 for a record that is not in `Infos`.
    int GetDataIndex(const Ref<MessageAnalysisData>& data) const;

    void SetStart(bool start);
    /// An empty text takes in all the records that there are, but none that follow.
    void SetFilterString(const String& filter);
    /// Hears of every delivery. One that nobody receives is left out.
    void AddAnalysisInfo(MessageID mes_id, const Any& sender, const Any& data);
    void Clear();
    /// Only warns that it does not.
    void SaveToFile();

private:
    bool PassesFilter(const Ref<MessageAnalysisData>& info) const;

    List<Ref<MessageAnalysisData>> _infos;
    String _filter_string = "";
    List<Ref<MessageAnalysisData>> filter_data;
};

} // namespace MessageAnalysis
