#pragma once

#include "engine/object/List.h"
#include "engine/object/String.h"

class Data_GuildUser;

namespace Network {
class GuildInfo;
}

class Data_Guild : public Object {
public:
    int UserLevel = 0; // the lowest account level that may join
    int TotalExp = 0;
    String GuildID;
    String OwnerID;
    String Name;
    String Message;        // for those who think of joining
    String Notice;         // for the members
    bool IsPublic = false; // joining needs no approval
    List<String> Managers; // user ids
    List<Ref<Data_GuildUser>> Members;
    List<Ref<Data_GuildUser>> WaitingMembers;

    void Set(const Ref<Network::GuildInfo>& info);
    void SetTotalExp(int totalExp);

    int Level() const;
    int MaxLevel() const;

    Ref<Data_GuildUser> GetMemberData(const String& userID) const;
    Ref<Data_GuildUser> GetManagerData(const String& userID) const;
    Ref<Data_GuildUser> GetWaitingMemberData(const String& userID) const;
};
