import { push } from '../lib/channel.js';
import { dateText, newId } from '../lib/clock.js';
import { only, without } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { state } from '../lib/state.js';
import { rows } from '../lib/tables.js';
import { Deed } from './ids.js';
import { powerOf } from './power.js';
import { countDeed } from './progress.js';
import { guildOf } from './standings.js';

const HistoryLength = 50;

export const allGuilds = () => Object.values(state.guilds);

export const ownGuild = (player) => demand(guildOf(player), 'the player is in no guild');

export function guildLevel(guild) {
    const levels = rows('Guild_exp');
    return (levels.find((row) => row.guild_total_exp > guild.total_exp) ?? levels.at(-1))?.level ?? 1;
}

export function memberInfo(userId) {
    const player = state.players[userId];
    return {
        ...only(player, 'user_id', 'name', 'level', 'profile_hero_id', 'guild_exp'),
        attack_power: powerOf(player),
        updated_at: dateText(player.seen_at),
    };
}

export function guildInfo({ histories, members, waiting_members, ...guild }) {
    return { ...guild, members: members.map(memberInfo), waiting_members: waiting_members.map(memberInfo) };
}

function pushToMembers(guild, event, value) {
    for (const userId of guild.members) push(userId, event, value);
}

export const announce = (guild) => pushToMembers(guild, 'guild', guildInfo(guild));

export function recordHistory(guild, action, source, { target = source, message = '' } = {}) {
    const [source_user, target_user] = [source, target].map((user) => only(user, 'user_id', 'profile_hero_id', 'name'));
    const entry = { _id: newId(), source_user, target_user, action, message };
    guild.histories = [...guild.histories, entry].slice(-HistoryLength);
    pushToMembers(guild, 'guild-history', entry);
}

/** Whatever else the player had applied for is withdrawn. */
export function joinGuild(guild, player) {
    for (const other of allGuilds().filter(({ waiting_members }) => waiting_members.includes(player.user_id))) {
        other.waiting_members = without(other.waiting_members, player.user_id);
        if (other !== guild) announce(other);
    }
    recordHistory(guild, 'join', player);
    guild.members.push(player.user_id);
    Object.assign(player, { guild_id: guild.guild_id, guild_exp: 0 });
    countDeed(player, Deed.GuildJoin);
}

/** The owner counts among the managers. */
export function foundGuild(owner, fields) {
    const guild = {
        guild_id: newId(),
        owner_id: owner.user_id,
        total_exp: 0,
        managers: [owner.user_id],
        members: [],
        waiting_members: [],
        histories: [],
        ...fields,
    };
    state.guilds[guild.guild_id] = guild;
    joinGuild(guild, owner);
    return guild;
}

export function addGuildExp(guild, player, exp) {
    const before = guildLevel(guild);
    guild.total_exp += exp;
    player.guild_exp += exp;
    pushToMembers(guild, 'guild:total_exp', guild.total_exp);
    if (guildLevel(guild) > before) recordHistory(guild, 'level', player, { message: String(guildLevel(guild)) });
}
