/*
 * Declares what the game can buy and ask of the shop: records for products, their gifts and
 * prices, the callbacks, and the pay interface with its service. The records are filled from the
 * SDK's answers and reach the game through the callbacks, each after a `Result`. `PayExtraInfo`
 * goes the other way, from the game to the SDK. `PayService` holds on to the main SDK from its
 * construction and sends all its requests there.
 */
#pragma once

#include "game/sdk/nimbla/ServiceProvider.h"

namespace Nimbla {

/// An answer makes its own from any text, so kinds are compared by `GetValue`.
class GiftType : public Object {
public:
    // Explicit, so that a plain string is not taken for a kind by accident.
    explicit GiftType(const String& value) : _value(value) {}

    // Known kinds, defined in the .cpp file. A `GiftType` made from "coin" elsewhere is another
    // object than `Coin`, though both give the same value.
    static const Ref<GiftType> Coin;
    static const Ref<GiftType> Item;
    static const Ref<GiftType> Combo;

    String GetValue() const { return _value; }
    // The same text as `GetValue`, so a kind prints as its value.
    String ToString() const override { return _value; }

private:
    // Set once by the constructor and never changed, which lets the constants be shared.
    String _value;
};

/// Likewise.
class ActivityType : public Object {
public:
    // Takes any text, so a kind without a constant here can still be held and read back.
    explicit ActivityType(const String& value) : _value(value) {}

    static const Ref<ActivityType> First;
    static const Ref<ActivityType> Limit;
    static const Ref<ActivityType> Combo;

    String GetValue() const { return _value; }
    String ToString() const override { return _value; }

private:
    String _value;
};

/// A gift that comes with a product for a while.
class ProductActivity : public Object {
public:
    int64_t ActivityID = 0;
    // Qualified because the field has the name of its type; without `Nimbla::` the name would mean
    // two things in this class. The next field is the same.
    Ref<Nimbla::ActivityType> ActivityType;
    Ref<Nimbla::GiftType> GiftType;
    // Start and end have 64 bits, as the other times in these records do.
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    int Version = 0;
    bool Active = false;
    int CoinNumber = 0;
    String ItemID;
    int ItemNumber = 0;
    String Desc;
};

// Filled through `CopyAs<Products>` with no list of renames, unlike `ProductPriceInfo`. A changed
// field name here therefore concerns `ForwardProducts` as well.
class Product : public Object {
public:
    String AppID;
    String ProductID;
    String ProductName;
    // A whole number, while `PriceDesc` below is text; calculate with this one.
    int64_t Price = 0;
    String PriceDesc;
    String CurrencyType;
    int Status = 0;
    int64_t CreateTime = 0;
    int64_t UpdateTime = 0;
    int GoodsType = 0;
    String Extra;
    // Starts as null and not as an empty list, so code that makes a `Product` itself must set it
    // before adding to it.
    List<Ref<ProductActivity>> Activities = nullptr;
    String ActivityJSONStringForCreateOrder;
};

// One entry in the `Details` of a `ProductAccumulation`.
class ProductAccumulationDetail : public Object {
public:
    int CoinNumber = 0;
    String ItemID;
    int ItemNumber = 0;
    int LevelNumber = 0;
};

/// A gift for the sum of all purchases.
class ProductAccumulation : public Object {
public:
    // 64 bits, as for `Price`, since a sum outgrows its parts.
    int64_t CurrentSum = 0;
    int Version = 0;
    // Qualified for the same reason as in `ProductActivity`.
    Ref<Nimbla::GiftType> GiftType;
    int64_t StartTime = 0;
    int64_t EndTime = 0;
    int64_t AccID = 0;
    // Null until filled, like `Activities` in `Product`.
    List<Ref<ProductAccumulationDetail>> Details = nullptr;
    String Desc;
};

// The short form that `QueryProductsPrice` delivers. Three of its fields are named differently in
// the SDK's answer, so renaming `PriceDesc`, `CurrencyType` or `Price` means changing the renames
// there.
class ProductPriceInfo : public Object {
public:
    String ProductID;
    String PriceDesc;
    String CurrencyType;
    // Read from the SDK's `priceAmount`, not from its `price`, which is the text in `PriceDesc`.
    int64_t Price = 0;
};

// What the game tells about the role along with a purchase. A new one is valid as it is: the
// shorter `Pay` sends exactly that.
class PayExtraInfo : public Object {
public:
    String RoleName;
    // Text, whereas the VIP level is a number; the two are passed to the SDK in these types.
    String RoleLevel;
    int RoleVipLevel = 0;
    String ExtraInfo;
};

using Products = List<Ref<Product>>;
using Accumulations = List<Ref<ProductAccumulation>>;

using PayRequestProductDelegate = ResultCallback<const Products&, const Accumulations&>;
using PayPaymentDelegate = ResultCallback<const String&, const String&>; // the order and the product
using PayQueryProductsPriceDelegate = ResultCallback<const List<Ref<ProductPriceInfo>>&>;
using PaySetPayLimitDelegate = ResultCallback<>;
using PayFetchPayLimitDelegate = ResultCallback<const String&>;
using PayReceivePreregisterAwardsDelegate = PayPaymentDelegate;

/// What names a role needs a login, and is otherwise answered at once with `PayOpenIDInvalid`.
class IPayService {
public:
    // Lets a service be deleted through this interface.
    virtual ~IPayService() = default;
    // On refusal both lists arrive as null, and the callback runs before this call returns.
    virtual void RequestProduct(const String& serverID, const String& roleID,
                                const PayRequestProductDelegate& callback) = 0;
    // The same as the longer form with a blank `PayExtraInfo`.
    virtual void Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
                     const PayPaymentDelegate& callback) = 0;
    // `payExtraInfo` must be an object, even if a blank one.
    virtual void Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
                     const Ref<PayExtraInfo>& payExtraInfo, const PayPaymentDelegate& callback) = 0;
    virtual void RequestProductWithoutLocalization(const String& serverID, const String& roleID,
                                                   const PayRequestProductDelegate& callback) = 0;
    // Needs no login, nor do the two pay limit calls below, as none of them sends an open id.
    virtual void QueryProductsPrice(const List<String>& productIDList,
                                    const PayQueryProductsPriceDelegate& callback) = 0;
    virtual void SetPayLimit(const String& country, const String& serverID, const Map<String, int>& ageData,
                             const PaySetPayLimitDelegate& callback) = 0;
    virtual void FetchPayLimit(const String& country, const String& serverID,
                               const PayFetchPayLimitDelegate& callback) = 0;
    // Answers like `Pay`, with order and product, but takes neither a product nor a goods type
    // from the caller.
    virtual void ReceivePreregisterAwards(const String& serverID, const String& roleID,
                                          const Ref<PayExtraInfo>& payExtraInfo,
                                          const PayReceivePreregisterAwardsDelegate& callback) = 0;
    /// For purchases that are completed later than their call.
    virtual void RegisterCallbackForRedeemPrevOrder(const PayPaymentDelegate& callback) = 0;
    /// Has the store finish the orders that earlier runs have left, as far as it can.
    virtual void CheckLeftOrder() = 0;
};

// Apart from `_sdk` it has no state of its own: callbacks travel with their requests and are not
// stored here.
class PayService : public Object, public IPayService, public IService {
public:
    void RequestProduct(const String& serverID, const String& roleID,
                        const PayRequestProductDelegate& callback) override;
    void Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
             const PayPaymentDelegate& callback) override;
    void Pay(const String& productID, int goodsType, const String& serverID, const String& roleID,
             const Ref<PayExtraInfo>& payExtraInfo, const PayPaymentDelegate& callback) override;
    void RequestProductWithoutLocalization(const String& serverID, const String& roleID,
                                           const PayRequestProductDelegate& callback) override;
    void QueryProductsPrice(const List<String>& productIDList, const PayQueryProductsPriceDelegate& callback) override;
    void SetPayLimit(const String& country, const String& serverID, const Map<String, int>& ageData,
                     const PaySetPayLimitDelegate& callback) override;
    void FetchPayLimit(const String& country, const String& serverID,
                       const PayFetchPayLimitDelegate& callback) override;
    void ReceivePreregisterAwards(const String& serverID, const String& roleID, const Ref<PayExtraInfo>& payExtraInfo,
                                  const PayReceivePreregisterAwardsDelegate& callback) override;
    void RegisterCallbackForRedeemPrevOrder(const PayPaymentDelegate& callback) override;
    void CheckLeftOrder() override;

private:
    // Fetched when the service is made, which also initialises the SDK's manager. The same SDK
    // then serves the whole life of the service.
    Ref<Quillon::MainSDK> _sdk = InnerTools::GetMainSDK();
};

class Pay : public ServicePoint<IPayService, ServiceType::Pay> {};

// Two ways to a `Result`: from a whole answer, with its extra codes, or from a bare code and
// message.
class PayInnerTools {
public:
    static Ref<Result> ConvertPayError(const Ref<Quillon::CallbackResult>& answer);
    static Ref<Result> ConvertPayError(int error, const String& message);
};

} // namespace Nimbla
