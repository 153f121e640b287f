// The publisher's web services, for a phone: the store's till, the surveys and the customer service.
import { creditPurchase } from '../game/store.js';
import { Code, demand, text } from './refusals.js';
import { jsonReply, notFound, reply } from './replies.js';
import { digest } from './secrets.js';
import { lookUp, state } from './state.js';
import { settle, takeTurn } from './turn.js';

const page = (heading, words) => reply(200, 'text/html', `<html><body><h2>${heading}</h2><p>${words}</p></body></html>`);

function playerOf(token) {
    const player = lookUp(state.players, lookUp(state.accounts, digest(`nimbla:${text(token, 1)}`)));
    return demand(player, 'the token is wrong', Code.Unauthorized);
}

/** No money changes hands: whoever has the account's token gets the product. */
function order({ bytes }) {
    const { status, answer } = settle('an order', () => {
        const { token, productId } = JSON.parse(bytes);
        return takeTurn(playerOf(token), ({ player }) => creditPurchase(player, text(productId, 1)));
    });
    return { ...jsonReply({ code: status, orderId: answer }), code: status };
}

function surveys({ headers, query }) {
    const { status } = settle('the survey list', () => playerOf(query.get('access_token')));
    if (status !== 0) return jsonReply({ ec: status, em: 'unknown account' });
    const survey = { page_url: `http://${headers.host}/publisher/survey`, activity_id: 'welcome' };
    return jsonReply({ ec: 0, data: { unfinished_count: 1, survey_info: [survey] } });
}

const services = new Map([
    ['POST /orders', order],
    ['GET /qls_survey_user/list', surveys],
    ['GET /survey', () => page('How do you like the village?', 'The publisher would ask its questions here.')],
    ['GET /chat', () => page('Nobody is at the desk', "The publisher's customer service would answer here.")],
]);

export const answerPublisher = (request, path) => services.get(`${request.method} ${path}`)?.(request) ?? notFound;
