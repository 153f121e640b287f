import { diamonds, give, gold, goods, goodsIn, item } from '../game/goods.js';
import { Deed, Item, Kind } from '../game/ids.js';
import { counterOf } from '../game/progress.js';
import { settings } from '../game/settings.js';
import { dateText, dayOf, monthOf, now, thisMonth, today } from '../lib/clock.js';
import { only } from '../lib/lists.js';
import { demand, oneOf } from '../lib/refusals.js';
import { namedRow, rows } from '../lib/tables.js';

const festival = {
    subject: 'Lantern Week',
    subject2: 'Seven nights, seven gifts',
    prefab: '',
    rewards: [
        gold(10_000),
        item(Item.Potions[1], 3),
        diamonds(50),
        item(Item.SweepTicket, 5),
        goods(Kind.Heart, 60),
        item(Item.ProductionKit),
        diamonds(300),
    ],
};

const isOddMonth = () => monthOf(now()) % 2 === 0; // January is month 0

/** By the last word of their path: the start of their fields' names, and the reward of each day. */
const calendars = {
    default: {
        prefix: 'attendance',
        rewards: () => rows('Attendance').map((row) => goodsIn(row, isOddMonth() ? 'odd_reward' : 'even_reward')),
    },
    newbie: {
        prefix: 'newbie_attendance',
        rewards: () => rows('Newbie_attandance').map((row) => goodsIn(row, 'odd_reward')),
    },
    period: { prefix: 'period_attendance', rewards: () => festival.rewards },
};

function waitingReward(player, name) {
    const { day, claimed } = player.attendance[name];
    return settings.disable_attendance || claimed === today() ? undefined : calendars[name].rewards()[day];
}

function calendarInfo(player, name) {
    const { prefix } = calendars[name];
    return {
        [`${prefix}_day`]: player.attendance[name].day,
        [`${prefix}_has_reward`]: waitingReward(player, name) !== undefined,
    };
}

/** The newcomers' calendar goes away on the day after its last reward. */
function newbieInfo({ attendance: { newbie } }) {
    const rewards = calendars.newbie.rewards();
    return { rewards: newbie.day < rewards.length || newbie.claimed === today() ? rewards : [] };
}

const goalDay = (player) => today() - dayOf(player.created_at) + 1;

export const routes = {
    'GET /user/attendances': ({ player, origin }) => ({
        server_date: dateText(now()),
        ...Object.assign(...Object.keys(calendars).map((name) => calendarInfo(player, name))),
        newbie_attendance_info: newbieInfo(player),
        period_attendance_info: {
            ...thisMonth(),
            ...festival,
            image_url: `${origin}/content/events/lantern_week.png`,
            tab_image_url: `${origin}/content/events/lantern_week_tab.png`,
        },
        ...only(player, 'goal_point', 'goal_point_ids', 'goal_reward_ids'),
        goal_day: goalDay(player),
    }),

    'POST /user/attendances/:key'({ player, key, delta }) {
        const reward = demand(waitingReward(player, oneOf(key, Object.keys(calendars))), 'no reward waits today');
        player.attendance[key] = { day: player.attendance[key].day + 1, claimed: today() };
        return { rewards: give(player, reward), ...calendarInfo(player, key), ...delta() };
    },

    'POST /user/goal/:id'({ player, id, delta }) {
        const row = namedRow('Goal_event', { id });
        const { lifetime } = counterOf(player, row.achievement_type);
        const isReached = row.achievement_type === Deed.Visit || lifetime >= row.achievement_value;
        demand(isReached && row.day <= goalDay(player) && !player.goal_reward_ids.includes(id), 'no reward waits');
        player.goal_reward_ids.push(id);
        player.goal_point += row.point;
        return { rewards: give(player, goodsIn(row)), ...only(player, 'goal_point', 'goal_reward_ids'), ...delta() };
    },

    'POST /user/goal-point/:id'({ player, id: point, delta }) {
        const row = namedRow('Goal_event_reward', { point });
        demand(point <= player.goal_point && !player.goal_point_ids.includes(point), 'no reward waits');
        player.goal_point_ids.push(point);
        return { rewards: give(player, goodsIn(row)), ...only(player, 'goal_point_ids'), ...delta() };
    },
};
