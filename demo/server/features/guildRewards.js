import { diamonds, give, gold, goods, goodsIn, inventory, item, pay } from '../game/goods.js';
import { addGuildExp, ownGuild, recordHistory } from '../game/guilds.js';
import { Deed, Item, Kind } from '../game/ids.js';
import { countDeed, counterOf } from '../game/progress.js';
import { settings } from '../game/settings.js';
import { push } from '../lib/channel.js';
import { dayOf, today } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { demand } from '../lib/refusals.js';
import { state } from '../lib/state.js';
import { namedRow, rows } from '../lib/tables.js';

/** As the client's preview has it. */
const allMissionsPrize = [gold(5000), goods(Kind.Heart, 30), item(Item.Potions[0], 1)];

/** The more members have dropped in today, the better; the table's first row is the least. */
function attendancePrize(guild) {
    const present = guild.members.filter((id) => dayOf(state.players[id].seen_at) === today()).length;
    const row = rows('Guild_attendance').findLast(({ count }, index) => index === 0 || count <= present);
    demand(row, 'no attendance reward is set');
    return [gold(row.gold), goods(Kind.GuildCoin, row.guild_coin_count), diamonds(row.dia)];
}

function claimDaily({ player, delta }, mark, prize) {
    demand(!player.activity[mark], "today's reward is taken");
    player.activity[mark] = true;
    return { rewards: give(player, ...prize), activity: player.activity, ...delta() };
}

export const routes = {
    'POST /guild/attendance': (turn) =>
        claimDaily(turn, 'guild_attendance_reward', attendancePrize(ownGuild(turn.player))),

    'POST /guild/mission-reward'(turn) {
        ownGuild(turn.player);
        const claimed = turn.player.activity.daily_guild_complete_missions;
        demand(claimed.length >= rows('Guild_mission').length, 'a mission is still open');
        return claimDaily(turn, 'guild_mission_reward', allMissionsPrize);
    },

    'POST /missions/daily-guild/:id'({ player, id, delta }) {
        const [row, guild] = [namedRow('Guild_mission', { id }), ownGuild(player)];
        const claimed = player.activity.daily_guild_complete_missions;
        const { daily } = counterOf(player, row.achievement_type);
        const isDone = row.achievement_type === Deed.GuildVisit || daily >= row.achievement_count;
        demand(isDone && !claimed.includes(id), 'no reward waits');

        claimed.push(id);
        const rewards = give(player, goodsIn(row));
        addGuildExp(guild, player, row.exp);
        return { rewards, ...only(player, 'guild_exp', 'activity'), ...delta() };
    },

    'POST /guild/donations/:id'({ player, id }) {
        const [row, guild] = [namedRow('Guild_donation', { donation_id: id }), ownGuild(player)];
        demand(counterOf(player, Deed.Donation).daily < settings.guild_daily_donation_limit, 'no donation is left');
        pay(player, goods(row.donation_item, row.donation_item_count, row.donation_item_id));

        countDeed(player, Deed.Donation);
        recordHistory(guild, 'donation', player, { message: String(id) });
        addGuildExp(guild, player, row.reward_guildexp);
        if (row.donation_item === Kind.Item) push(player.user_id, 'user.items', inventory(player));
        return {
            rewards: give(player, goods(Kind.GuildCoin, row.reward_guildcoin)),
            ...only(player, 'cash', 'gold', 'guild_exp', 'guild_coin'),
            updated_achievements: [counterOf(player, Deed.Donation)],
        };
    },
};
