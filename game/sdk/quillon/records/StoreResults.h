/*
 * Holds the answers about products, purchases, spending limits and gift exchanges. A product
 * request brings products and accumulations together in one model, each with its own nested list.
 * A purchase answer differs from the others in starting as a failure, so that only an explicit
 * code 0 counts as a sale.
 */
#pragma once

#include "game/sdk/quillon/records/CallbackResult.h"

namespace Quillon {

/// The codes of a `PayBuyProductResult`.
enum class PayBuyProductError {
    // Members without a number follow the one before: `QueryOrderFailed` is 204, `Cancel` 206 and
    // `UnFinishedOrder` 208. A cancel has two codes, 2 and 206, and code that treats it apart from
    // errors must check both. `PayProcessing` also fails `IsSuccess`, though it is not named as an
    // error.
    Success,
    Unknown,
    IOSPayCancel,
    IOSPayError,
    PayProcessing = 101,
    ParamError = 201,
    PayError = 203,
    QueryOrderFailed,
    UploadTokenFailed,
    Cancel,
    ConsumeProductFailed,
    UnFinishedOrder,
    NOPreregisterAwards = 1001,
};

class QLProductActivity : public Object {
public:
    int64_t activityId = 0;
    String activityType;
    String giftType;
    int64_t startTime = 0;
    int64_t endTime = 0;
    int version = 0;
    bool active = false;
    int coinNumber = 0;
    String itemId;
    int itemNumber = 0;
    String desc;
};

class QLProductModel : public Object {
public:
    String appid;
    String productId;
    String productName;
    // The number to reckon with; `priceDesc` is text for display and should not be parsed.
    int64_t price = 0;
    String priceDesc; // as it is shown
    String currencyType;
    int status = 0;
    int64_t createTime = 0;
    int64_t updateTime = 0;
    int goodsType = 0;
    String extra;
    List<Ref<QLProductActivity>> activities = nullptr;
    String activityJSONStringForCreateOrder;
};

class QLProductAccumulationDetail : public Object {
public:
    int coinNumber = 0;
    String itemId;
    int itemNumber = 0;
    int levelNumber = 0;
};

/// A gift for the sum of all purchases.
class QLProductAccumulation : public Object {
public:
    int64_t currentSum = 0;
    int version = 0;
    String giftType;
    int64_t startTime = 0;
    int64_t endTime = 0;
    int64_t accId = 0;
    List<Ref<QLProductAccumulationDetail>> details = nullptr;
    String desc;
};

class QLRequestProductsModel : public Object {
public:
    List<Ref<QLProductModel>> products = nullptr;
    List<Ref<QLProductAccumulation>> accumulations = nullptr;
};

/// What the store asks for one product.
class ProductInfo : public Object {
public:
    String productId;
    String price;
    String currency;
    // The amount as a number, for sums and comparisons, beside the text in `price`.
    int64_t priceAmount = 0;
};

class ProgressBean : public Object {
public:
    int current = 0;
    // Starts at 0, so check it before working out a share of the way from `current`.
    int target = 0;
};

/// How far a gift exchange has come.
class ProcessBean : public Object {
public:
    String process_id;
    bool isActive = false;
    Ref<ProgressBean> progress;
    // Separate from the `code` of the answer that holds this record.
    // `GiftExchangeResult::IsSuccess` does not look at it, so a caller must read both.
    int code = 0;
    String msg;
};

class ItemsBean : public Object {
public:
    String id;
    int num = 0;
    String type;
};

class RewardsBean : public Object {
public:
    List<Ref<ItemsBean>> items = nullptr;
};

class PayRequestProductResult : public CallbackResult {
public:
    Ref<QLRequestProductsModel> product;
};

// Has no text of its own, so logging it shows the code and message but neither the order nor the
// product.
class PayBuyProductResult : public CallbackResult {
public:
    /// An answer without a code says nothing of a sale.
    PayBuyProductResult() { code = int(PayBuyProductError::Unknown); }

    String orderId;
    String productId;
};

class QueryProductResult : public CallbackResult {
public:
    List<Ref<ProductInfo>> productInfos = nullptr;
};

class PayLimitResult : public CallbackResult {
public:
    String result;
};

class GiftExchangeResult : public CallbackResult {
public:
    // This and the rewards are references that may be unset, as may `progress` and `items` within
    // them; check each level before going deeper.
    Ref<ProcessBean> process;
    Ref<RewardsBean> rewards;
};

} // namespace Quillon
