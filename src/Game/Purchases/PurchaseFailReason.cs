/*
 * Lists why a purchase ended without goods; the names travel as text to the store's listener and
 * the statistics, so renaming one changes both.
 */
namespace Modules.InApp.Scripts;

public enum PurchaseFailReason
{
    NoInternetConnection = 0,
    PurchasingUnavailable = 1,
    ExistingPurchasePending = 2,
    ProductUnavailable = 3,
    SignatureInvalid = 4,
    UserCancelled = 5,
    PaymentDeclined = 6,
    DuplicateTransaction = 7,
    InputReceiptMarshalError = 8,
    MalformedResponseError = 9,
    MarshalError = 10,
    InvalidPurchase = 11,
    RemoteTimeout = 12,
    Unknown = 13,
    StoreUnInitialized = 14,
}
