import { gameEvents, settings } from '../game/settings.js';
import { dateText, now } from '../lib/clock.js';

const plainNotice = { popup: false, content_url: '', image_url: '', game_link: 0 };

export const openRoutes = {
    'GET /setting'() {
        const { game_events, notices, ...setting } = settings;
        return { server_date: dateText(now()), ...setting };
    },
};

export const routes = {
    'GET /game-events': () => ({ game_events: gameEvents() }),
    'GET /notices': () => ({
        notices: settings.notices.map((notice, order) => ({ order, ...plainNotice, ...notice })),
    }),
};
