#pragma once

#include "engine/object/Any.h"

// The records of this folder are the native side's answers: a field's name is its key in the JSON.

namespace Quillon {

class DetailErrorInfo : public Object {
public:
    int errorCode = 0;
    String errorMsg;
    int detailErrorCode = 0;
    String detailErrorMsg;
};

/// What every answer begins with.
class CallbackResult : public Object {
public:
    int code = 0; // 0 is success
    String message;
    Ref<DetailErrorInfo> detailErrorInfo;

    // The codes that the game's side gives in the native side's place.
    static constexpr int TimedOut = -321;
    static constexpr int Unreadable = -322;

    bool IsSuccess() const;
    String ToString() const override;
};

/// Who is to get an answer.
template <class Record>
using Reply = Callback<void(const Ref<Record>&)>;

/// An error that was caught on an answer's way up.
class QLExeption : public Object {
public:
    explicit QLExeption(const ::Error& error) : exception(error) {}

    ::Error exception;
};

class QLExeptionInterface {
public:
    virtual ~QLExeptionInterface() = default;
    virtual void onQLExceptionCallback(const Ref<QLExeption>& e) = 0;
};

enum class ErrorCode {
    Success,
    NetworkError,
    IMError = 8000,
    IMOtherError,
    IMInvalidArguments,
    IMDBError,
    IMTokenInvalid = 8010,
    IMTokenExpired,
    IMTicketInvalid,
    IMReqeustInvalid,
    IMCMDInvalid,
    IMServerException,
    IMNotEnoughPemission,
    IMServerInnerError,
    IMRequestDemoted,
    IMCancelTimeout,
    IMConversationNotExist,
    IMConversationCheckFailed,
    IMUserNotInConversation,
    IMMessageNotExist = 8030,
    IMMessageIsAlreadySending,
    IMMessageCheckFailed,
    IMMessageCheckFailedButVisibleToSender,
    IMMessageSendErrorFileUplaodFailed,
    EmoticonError = 23000,
    EmoticonOtherError,
    EmoticonNetworkError,
};

enum class QLDevLogLevel {
    QLDevLogLevelWarn,
    QLDevLogLevelError,
    QLDevLogLevelException,
    QLDevLogLevelAssert,
    QLDevLogLevelProcessInfo,
};

class Result : public Object {
public:
    ErrorCode Error{};
    int ExtraCode1 = 0;
    int64_t ExtraCode2 = 0;
    String Message;
    String ExtraMessage;
    String ExtraInfo;

    explicit Result(ErrorCode errorCode, const String& message = nullptr);
    Result(ErrorCode errorCode, int extraCode1, int64_t extraCode2, const String& message, const String& extraMessage,
           const String& extraInfo);

    bool IsSuccess() const;
    String ToString() const override;
};

} // namespace Quillon
