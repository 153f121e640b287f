/*
 * Passes the game's shop requests to the SDK and turns the answers into the game's products,
 * prices and orders. Requests that name a role first ask `RequireOpenId` for the player's open id;
 * when it is empty the callback has been told already and the SDK is not called. Otherwise the
 * request goes out with a reply made by one of the `Forward` helpers or a lambda, which converts
 * the answer and tells the callback.
 */
#include "game/sdk/nimbla/PayService.h"

#include "game/sdk/nimbla/AccountService.h"
#include "game/sdk/nimbla/Answers.h"
#include "game/sdk/quillon/MainSDK.h"

using namespace Quillon;

namespace Nimbla {

namespace {

// Sent as the goods type of each preregister award, where `Pay` takes the type from its caller.
constexpr int PreregisterGoodsType = 4;

/// Empty, with the callback told, while nobody is logged in.
template <class Handler>
String RequireOpenId(const Handler& callback) {
    // Read anew for each request, so a change of login counts from the next one on.
    const String openId = Account::Service()->GetLoginRecord()->OpenID;
    // The two nulls fill the places after the result, so this suits callbacks with two further
    // values: the two product lists, or order and product.
    if (openId.IsEmpty())
        Tell(callback, New<Result>(ErrorCode::PayOpenIDInvalid, "open id is null or empty!"), nullptr, nullptr);
    return openId;
}

Reply<PayRequestProductResult> ForwardProducts(const PayRequestProductDelegate& callback) {
    const auto forward = [callback](const Ref<PayRequestProductResult>& answer) {
        // An answer without a product gets a new, blank model, so that the two lists below can be
        // read without a check for null.
        const auto offer = answer->product ? answer->product : New<QLRequestProductsModel>();
        Tell(callback, InnerTools::ConvertToResult(answer), CopyAs<Products>(offer->products),
             CopyAs<Accumulations>(offer->accumulations));
    };
    // A free function has no object to name here; the replies made in the methods pass `this`.
    return {nullptr, forward};
}

Reply<PayBuyProductResult> ForwardOrder(const PayPaymentDelegate& callback) {
    // The order of the two members is that of the callback's parameters: order first, then
    // product.
    return Forward<PayBuyProductResult>(callback, &PayBuyProductResult::orderId, &PayBuyProductResult::productId);
}

} // namespace

// These texts are what `GetValue` returns and what kinds are compared by, so changing one changes
// which answers match it.
const Ref<GiftType> GiftType::Coin = New<GiftType>("coin");
const Ref<GiftType> GiftType::Item = New<GiftType>("item");
const Ref<GiftType> GiftType::Combo = New<GiftType>("combo");
// Spelling counts: the first two begin with a capital, the third does not.
const Ref<ActivityType> ActivityType::First = New<ActivityType>("First");
const Ref<ActivityType> ActivityType::Limit = New<ActivityType>("Limit");
const Ref<ActivityType> ActivityType::Combo = New<ActivityType>("combo");

void PayService::RequestProduct(const String& serverID, const String& roleID,
                                const PayRequestProductDelegate& callback) {
    // An empty id needs no else branch, since `RequireOpenId` has answered by then.
    if (const String openId = RequireOpenId(callback); !openId.IsEmpty())
        _sdk->SdkRequestProduct(openId, serverID, roleID, ForwardProducts(callback));
}

void PayService::RequestProductWithoutLocalization(const String& serverID, const String& roleID,
                                                   const PayRequestProductDelegate& callback) {
    // Differs from `RequestProduct` only in the `false` passed before the reply.
    if (const String openId = RequireOpenId(callback); !openId.IsEmpty())
        _sdk->SdkRequestProduct(openId, serverID, roleID, false, ForwardProducts(callback));
}

void PayService::Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
                     const PayPaymentDelegate& callback) {
    // A blank `PayExtraInfo` stands in, because the longer overload reads its fields.
    Pay(productID, goodsType, serverID, roleID, New<PayExtraInfo>(), callback);
}

void PayService::Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
                     const Ref<PayExtraInfo>& payExtraInfo, const PayPaymentDelegate& callback) {
    // `payExtraInfo` must not be null here. It is read only after the login check, so without a
    // login the refusal comes first.
    if (const String openId = RequireOpenId(callback); !openId.IsEmpty())
        _sdk->SdkPay(openId, productID, serverID, "", roleID, payExtraInfo->RoleName, payExtraInfo->RoleLevel,
                     payExtraInfo->RoleVipLevel, payExtraInfo->ExtraInfo, "", goodsType, ForwardOrder(callback));
}

void PayService::QueryProductsPrice(const List<String>& productIDList, const PayQueryProductsPriceDelegate& callback) {
    const auto onAnswer = [callback](const Ref<QueryProductResult>& answer) {
        // Both sides have a price but mean different things by it: the SDK's `price` goes to the
        // text `PriceDesc`, and its `priceAmount` to the number `Price`.
        const Renames renames = {{"PriceDesc", "price"}, {"CurrencyType", "currency"}, {"Price", "priceAmount"}};
        Tell(callback, InnerTools::ConvertToResult(answer),
             CopyAs<List<Ref<ProductPriceInfo>>>(answer->productInfos, renames));
    };
    // Prices are asked for by product id alone, so no login is needed.
    _sdk->SdkQueryProducts(productIDList, {this, onAnswer});
}

void PayService::SetPayLimit(const String& country, const String& serverID, const Map<String, int>& ageData,
                             const PaySetPayLimitDelegate& callback) {
    // With no members named, the callback gets just the result.
    _sdk->SdkSetPayLimit(country, serverID, ageData, Forward<PayLimitResult>(callback));
}

void PayService::FetchPayLimit(const String& country, const String& serverID,
                               const PayFetchPayLimitDelegate& callback) {
    // Here the answer's `result` follows the `Result` as a string.
    _sdk->SdkFetchPayLimit(country, serverID, Forward<PayLimitResult>(callback, &PayLimitResult::result));
}

void PayService::ReceivePreregisterAwards(const String& serverID, const String& roleID,
                                          const Ref<PayExtraInfo>& payExtraInfo,
                                          const PayReceivePreregisterAwardsDelegate& callback) {
    // Same login rule and same reply as `Pay`, but no product id: null goes in its place.
    // `payExtraInfo` must not be null.
    if (const String openId = RequireOpenId(callback); !openId.IsEmpty())
        _sdk->SdkPreregisterAwards(openId, serverID, nullptr, roleID, payExtraInfo->RoleName, payExtraInfo->RoleLevel,
                                   payExtraInfo->RoleVipLevel, payExtraInfo->ExtraInfo, nullptr, PreregisterGoodsType,
                                   ForwardOrder(callback));
}

void PayService::RegisterCallbackForRedeemPrevOrder(const PayPaymentDelegate& callback) {
    using Answer = PayBuyProductResult;
    // Needs no open id, so it can be registered before login. The callback receives order and
    // product in the same places as for `Pay`.
    _sdk->SdkRegisterExtraPayCallback(ForwardSafely<Answer>(callback, &Answer::orderId, &Answer::productId));
}

void PayService::CheckLeftOrder() {
    _sdk->SdkCheckLeftOrder();
}

Ref<Result> PayInnerTools::ConvertPayError(const Ref<Quillon::CallbackResult>& answer) {
    // Keeps the extra codes and messages of the answer.
    return InnerTools::ConvertToResult(answer);
}

Ref<Result> PayInnerTools::ConvertPayError(int error, const String& message) {
    // The code is taken over as it is, without a table, and there are no extras to copy.
    return New<Result>(error, message);
}

} // namespace Nimbla
