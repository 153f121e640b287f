import { diamonds, pay } from '../game/goods.js';
import {
    allGuilds,
    announce,
    foundGuild,
    guildInfo,
    joinGuild,
    memberInfo,
    ownGuild,
    recordHistory,
} from '../game/guilds.js';
import { Deed } from '../game/ids.js';
import { countDeed } from '../game/progress.js';
import { everybody, guildOf } from '../game/standings.js';
import { push } from '../lib/channel.js';
import { Minute, now, secondsUntil } from '../lib/clock.js';
import { only, without } from '../lib/lists.js';
import { Code, demand, flag, known, oneOf, record, Refusal, text } from '../lib/refusals.js';
import { digest, newSecret } from '../lib/secrets.js';
import { lookUp, state } from '../lib/state.js';
import { settle } from '../lib/turn.js';

const FoundingCash = 300;
const FoundingLevel = 10;
const MostMembers = 30;
const BarSeconds = Minute; // between leaving one guild and joining the next
const RivalAnswerSeconds = 6; // until a rival's guild accepts an application
const levelLimits = [0, 10, 30, 50, 70];

const namedGuild = (id) => known(lookUp(state.guilds, text(id)), 'guild');

/** These records travel as JSON inside a text. */
function readForm(json) {
    try {
        return record(JSON.parse(text(json)));
    } catch {
        throw new Refusal('the form cannot be read', Code.WrongData);
    }
}

function termsIn(form) {
    return {
        message: text(form.message ?? '', 0, 200),
        notice: text(form.notice ?? '', 0, 200),
        is_public: flag(form.is_public),
        user_level: oneOf(form.user_level, levelLimits),
    };
}

function search(player, matches) {
    const summary = (guild) => ({
        ...only(guild, 'guild_id', 'name', 'message', 'is_public', 'user_level', 'total_exp'),
        owner: memberInfo(guild.owner_id),
        member_count: guild.members.length,
        waiting: guild.waiting_members.includes(player.user_id),
    });
    return [allGuilds().filter(matches).map(summary)];
}

const demandFree = (player) => demand(!guildOf(player), 'the player is in a guild');

const demandRoom = (guild) => demand(guild.members.length < MostMembers, 'the guild is full');

function ownedGuild(player) {
    const guild = ownGuild(player);
    demand(guild.owner_id === player.user_id, 'only the owner may do this');
    return guild;
}

function dismiss(guild, player) {
    guild.members = without(guild.members, player.user_id);
    guild.managers = without(guild.managers, player.user_id);
    Object.assign(player, { guild_id: '', guild_barred_until: now() + BarSeconds });
}

/** A command by which a manager answers an application. */
const judging = (decide) => (player, userId) => {
    const guild = ownGuild(player);
    demand(guild.managers.includes(player.user_id), 'only a manager may do this');
    demand(guild.waiting_members.includes(userId), 'no such player waits');
    decide(guild, state.players[userId], player);
    announce(guild);
};

/** A command by which the owner does something to another member, and which goes into the history. */
const ruling = (action, decide) => (player, userId) => {
    const guild = ownedGuild(player);
    demand(userId !== player.user_id && guild.members.includes(userId), 'no such other member');
    const target = state.players[userId];
    decide(guild, target, guild.managers.includes(userId));
    recordHistory(guild, action, player, { target });
    announce(guild);
};

function admit(guild, player) {
    demandRoom(guild);
    joinGuild(guild, player);
    push(player.user_id, 'guild-histories', guild.guild_id, guild.histories);
}

function approve(guild, applicant, manager) {
    admit(guild, applicant);
    recordHistory(guild, 'approve', manager, { target: applicant });
}

/** Rivals who are awake let everybody in who still waits after a while. */
function answerAsRival(guild, userId) {
    const owner = state.players[guild.owner_id];
    if (!owner.is_rival || owner.sleeps || !guild.waiting_members.includes(userId)) return;
    approve(guild, state.players[userId], owner);
    recordHistory(guild, 'chat', owner, { message: 'Come in, and shut the door behind you!' });
    announce(guild);
}

function awaitAnswer(guild, userId) {
    const answer = () => settle("a rival's answer", () => answerAsRival(guild, userId));
    setTimeout(answer, RivalAnswerSeconds * 1000).unref();
}

export const routes = {
    'POST /guild/token'({ player }) {
        const lobby_server_token = newSecret();
        // On a slow line the client asks again before it has connected, and then uses the first answer.
        player.lobby_tokens = [digest(lobby_server_token), ...player.lobby_tokens].slice(0, 5);
        return { lobby_server_token };
    },
};

export const commands = {
    'guild/signin'(player) {
        const [guild, barred] = [guildOf(player), secondsUntil(player.guild_barred_until)];
        if (barred > 0) push(player.user_id, 'guild-restrict', barred);
        if (!guild) {
            // An answer that was still to come ended with the server.
            const asked = allGuilds().filter(({ waiting_members }) => waiting_members.includes(player.user_id));
            for (const other of asked) awaitAnswer(other, player.user_id);
            return [null, []];
        }
        countDeed(player, Deed.GuildVisit);
        return [guildInfo(guild), guild.histories];
    },

    'guild/info': (_, id) => [guildInfo(namedGuild(id))],

    'guild/search'(player, isPublic, level) {
        const [is_public, least] = [flag(isPublic), oneOf(level, levelLimits)];
        return search(player, (guild) => guild.is_public === is_public && guild.user_level >= least);
    },

    'guild/search/name'(player, name) {
        const part = text(name).toLowerCase();
        return search(player, (guild) => guild.name.toLowerCase().includes(part));
    },

    'guild/search/waiting': (player) => search(player, (guild) => guild.waiting_members.includes(player.user_id)),

    'guild/create'(player, json) {
        const form = readForm(json);
        const fields = { name: text(form.name, 2, 16), ...termsIn(form) };
        const isTaken = allGuilds().some((guild) => guild.name.toLowerCase() === fields.name.toLowerCase());
        demandFree(player);
        demand(player.level >= FoundingLevel, "the player's level is too low");
        demand(!isTaken, 'the name is taken', Code.NameTaken);
        pay(player, diamonds(FoundingCash));

        // Rivals without a guild knock at once, so that a new owner has somebody to let in.
        const guild = foundGuild(player, fields);
        const knocking = everybody().filter((other) => other.is_rival && !guildOf(other));
        guild.waiting_members = knocking.filter(({ level }) => level >= guild.user_level).map(({ user_id }) => user_id);
        countDeed(player, Deed.GuildVisit);
        push(player.user_id, 'guild-histories', guild.guild_id, guild.histories);
        return [guildInfo(guild), player.cash];
    },

    'guild/edit'(player, json) {
        announce(Object.assign(ownedGuild(player), termsIn(readForm(json))));
    },

    'guild/join'(player, id) {
        const guild = namedGuild(id);
        demandFree(player);
        demand(secondsUntil(player.guild_barred_until) === 0, 'the player has only just left a guild');
        demandRoom(guild);
        demand(player.level >= guild.user_level, "the player's level is too low");
        demand(!guild.waiting_members.includes(player.user_id), 'the player waits already');
        if (guild.is_public) admit(guild, player);
        else guild.waiting_members.push(player.user_id);
        announce(guild);
        awaitAnswer(guild, player.user_id);
    },

    'guild/join/cancel'(player, id) {
        const guild = namedGuild(id);
        demand(guild.waiting_members.includes(player.user_id), 'the player does not wait there');
        guild.waiting_members = without(guild.waiting_members, player.user_id);
        announce(guild);
    },

    'guild/approve': judging(approve),

    'guild/refuse': judging((guild, applicant) => {
        guild.waiting_members = without(guild.waiting_members, applicant.user_id);
    }),

    'guild/promote': ruling('promote', (guild, member, isManager) => {
        demand(!isManager, 'the member is a manager');
        guild.managers.push(member.user_id);
    }),

    'guild/depromote': ruling('depromote', (guild, member, isManager) => {
        demand(isManager, 'the member is no manager');
        guild.managers = without(guild.managers, member.user_id);
    }),

    'guild/ownership': ruling('ownership', (guild, member, isManager) => {
        demand(isManager, 'only a manager can take the guild over');
        guild.owner_id = member.user_id;
    }),

    'guild/kick': ruling('kick', (guild, member) => {
        dismiss(guild, member);
        push(member.user_id, 'guild', guildInfo(guild)); // in which they no longer find themselves
        push(member.user_id, 'guild-restrict', BarSeconds);
    }),

    'guild/leave'(player) {
        const guild = ownGuild(player);
        demand(guild.owner_id !== player.user_id, 'the owner must hand the guild over or delete it');
        dismiss(guild, player);
        recordHistory(guild, 'leave', player);
        announce(guild);
        return [BarSeconds];
    },

    'guild/delete'(player) {
        const guild = ownedGuild(player);
        demand(guild.members.length === 1, 'others are still in the guild');
        player.guild_id = '';
        delete state.guilds[guild.guild_id];
    },

    'guild/chat'(player, line) {
        recordHistory(ownGuild(player), 'chat', player, { message: text(line, 1, 200) });
    },
};
