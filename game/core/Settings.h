#pragma once

#include "engine/object/String.h"

/// The keys and addresses that a build is shipped with. `--set NAME=VALUE` gives another for one run.
class Settings {
public:
    /// "data-key", 32 characters: what the tables and content lists were encrypted with.
    static String DataKey();

    /// "log-key", 32 characters: it must stay the same for the log files of earlier runs to be read.
    static String LogKey();

    /// One address, such as "http://127.0.0.1:7307", in the place of every game, lobby and content server. None unless
    /// given.
    static String Server();

    /// The built-in addresses of a server type: "live", "beta" or "alpha".
    static String GameServer(const String& type);
    static String LobbyServer(const String& type);

    /// 32 characters, shared with the game server.
    static String BodyKey();

    /// Where the version list and the patches come from: the configured hosts, unless "server" is given.
    static String PatchHosts(const String& configured);

    /// "patch-scheme": "http" unless given. Only "https" keeps others from handing out patches of their own.
    static String PatchScheme();

    /// "content": the folder of the content lists and files, as an address that ends in "/".
    static String ContentRoot();

    /// "customer-service" and "activity-service": where the publisher has its chat page and its list of surveys.
    static String CustomerService();
    static String ActivityService();

    /// "community-page": where the notice window sends those who want to meet other players.
    static String CommunityPage();

    /// "store-review": where an iPhone's player writes a review of the game.
    static String StoreReviewPage();
    /// "store-details": an Android application's page in its store, but for the identifier at the end.
    static String StoreDetailsPage();
};
