/*
 * Defines the messages that BidFloorFetcherService exchanges with the backend to predict an
 * advertisement's price. The request names the advertisement type and carries the player's data,
 * and the response brings back the type with the predicted value. The JSON names are the contract
 * with the backend, so a property can be renamed freely while its attribute stays.
 * AsTrainEnrichment gives most of the request's facts again under the names used for training, and
 * BidFloorDataModel keeps them after a successful prediction.
 */
using Newtonsoft.Json;

namespace Nelvora.Game.Ads;

/// <summary>Asks the backend what the player's next advertisement will pay.</summary>
public sealed record EcpmPredictionRequestPayload(
    [property: JsonProperty("model")] string Model, [property: JsonProperty("data")] EcpmPredictionRequestPayloadData Data);

/// <summary>The data for a prediction. Yes is 1, no is 0, and -1 stands for never.</summary>
public sealed record EcpmPredictionRequestPayloadData
{
    /// <summary>
    /// Either "organic" or "acquired", or null if the attribution says neither.
    /// </summary>
    [JsonProperty("install_type")] public string? InstallType { get; init; }
    /// <summary>
    /// The brand, the model, the memory, the payer's mark and the days to the first purchase go
    /// only with the request; AsTrainEnrichment leaves them out.
    /// </summary>
    [JsonProperty("brand")] public required string Brand { get; init; }
    [JsonProperty("device_model")] public required string DeviceModel { get; init; }
    [JsonProperty("media_source")] public string? MediaSource { get; init; }
    [JsonProperty("wifi")] public int Wifi { get; init; }
    [JsonProperty("payer_ind")] public int IsPayer { get; init; }
    /// <summary>
    /// Training gets the opposite under "is_lat": 1 here becomes false there, and 0 becomes true.
    /// </summary>
    [JsonProperty("idfa_approved")] public int IsTrackingApproved { get; init; }
    /// <summary>
    /// Becomes "level" in the training data.
    /// </summary>
    [JsonProperty("progress")] public int Progress { get; init; }
    [JsonProperty("days_since_installed")] public int DaysSinceInstalled { get; init; }
    /// <summary>
    /// This number and the five below count the coming advertisement as well, so they start at 1
    /// and not at 0.
    /// </summary>
    [JsonProperty("ad_number_life_time")] public int AdNumberLifeTime { get; init; }
    [JsonProperty("ad_number_life_time_ad_type")] public int AdNumberLifeTimeOfType { get; init; }
    [JsonProperty("daily_ad_number")] public int DailyAdNumber { get; init; }
    [JsonProperty("daily_ad_number_ad_type")] public int DailyAdNumberOfType { get; init; }
    [JsonProperty("session_ad_number")] public int SessionAdNumber { get; init; }
    [JsonProperty("session_ad_number_ad_type")] public int SessionAdNumberOfType { get; init; }

    /// <summary>In gigabytes.</summary>
    [JsonProperty("device_memory")] public int DeviceMemory { get; init; }
    [JsonProperty("ltv_gross_up_to_date")] public float LtvGross { get; init; }
    /// <summary>
    /// Only the prices of the requested type, the oldest first, and an empty array if there are
    /// none yet.
    /// </summary>
    [JsonProperty("ecpm_history")] public required float[] EcpmHistory { get; init; }
    /// <summary>
    /// Stays -1 until an advertisement of the requested type has been watched; those of the other
    /// type don't matter here.
    /// </summary>
    [JsonProperty("sec_from_last_ad")] public long SecondsFromLastAd { get; init; }
    [JsonProperty("days_from_install_to_FTD")] public long DaysFromInstallToFirstPurchase { get; init; }
    /// <summary>
    /// Stays 0 until the first purchase. DaysFromInstallToFirstPurchase is -1 in that case, which
    /// tells a missing purchase from a free one.
    /// </summary>
    [JsonProperty("ftd_amount")] public float FirstPurchaseAmount { get; init; }
    [JsonProperty("days_since_last_purchase")] public int DaysSinceLastPurchase { get; init; }

    /// <summary>Returns the same facts for training the backend's prediction. Some of them have other names there.</summary>
    public Dictionary<string, object?> AsTrainEnrichment() => new()
    {
        ["install_type"] = InstallType,
        ["media_source"] = MediaSource,
        ["days_since_install"] = DaysSinceInstalled,
        ["ad_number_life_time"] = AdNumberLifeTime,
        ["ad_number_life_time_ad_type"] = AdNumberLifeTimeOfType,
        ["daily_ad_number"] = DailyAdNumber,
        ["daily_ad_number_ad_type"] = DailyAdNumberOfType,
        ["session_ad_number"] = SessionAdNumber,
        ["session_ad_number_ad_type"] = SessionAdNumberOfType,
        ["ltv_gross_to_date"] = LtvGross,
        ["sec_from_last_ad"] = SecondsFromLastAd,
        ["ftd_amount"] = FirstPurchaseAmount,
        ["days_since_last_purchase"] = DaysSinceLastPurchase,
        ["ecpm_history"] = EcpmHistory,
        ["level"] = Progress,
        ["is_lat"] = IsTrackingApproved == 0,
        ["is_consumable"] = Wifi == 1,
    };
}

/// <summary>
/// The type comes back in the field "model", as it was sent, and is the only thing that links an
/// answer to its request. The names are nullable because the backend may leave them out.
/// </summary>
public sealed record EcpmPredictionResponsePayload(
    [property: JsonProperty("model")] string? AdType, [property: JsonProperty("prediction")] float Prediction,
    [property: JsonProperty("multipliers")] float[]? Multipliers);
