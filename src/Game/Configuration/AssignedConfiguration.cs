/*
 * Defines the JSON exchanged with the backend when it assigns a configuration. The request wraps
 * one ProfileSegmentationData, which providers fill in piece by piece before it is sent. The
 * answer names the chosen version and says whether differences between the sources should be
 * reported. The JSON names are the contract with the backend: properties can be renamed freely,
 * but their JsonProperty names can't.
 */
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Network
{
    /// <summary>Which configuration the backend has chosen for the player.</summary>
    public sealed class AssignConfigInfoResponse
    {
        [JsonProperty("configVersion")] public string? ConfigVersion { get; set; }

        /// <summary>The backend wants to know where the two sources of the configuration differ.</summary>
        [JsonProperty("sendSimulateDiff")] public bool RunSimulation { get; set; }
        [JsonProperty("profileTimestamp")] public long ProfileTimestamp { get; set; }
    }
}

namespace Quillfen.Nelvora.Configuration
{
    public sealed class ConfigurationRequestPayload
    {
        /// <summary>
        /// Starts as an empty object, so that providers have something to write into.
        /// </summary>
        [JsonProperty("segmentationPayload")] public ProfileSegmentationData SegmentationData { get; set; } = new();
    }

    /// <summary>The data from which the backend chooses a configuration. Boosters have their older names.</summary>
    public sealed class ProfileSegmentationData
    {
        /// <summary>
        /// Numbers that no provider sets go out as 0, which looks the same as a real 0 to the
        /// backend.
        /// </summary>
        [JsonProperty("progress")] public long Progress { get; set; }
        [JsonProperty("attemptNumeric")] public long Attempt { get; set; }
        [JsonProperty("coins")] public long Coins { get; set; }
        [JsonProperty("life")] public int Lives { get; set; }
        [JsonProperty("superUndo")] public int SuperUndoAmount { get; set; }
        [JsonProperty("undo")] public int UndoAmount { get; set; }
        [JsonProperty("shuffle")] public int ShuffleAmount { get; set; }
        [JsonProperty("magnet")] public int MagnetAmount { get; set; }
        [JsonProperty("advertisingId")] public string? AdvertisingId { get; set; }
        [JsonProperty("deviceLanguage")] public string? DeviceLanguage { get; set; }
        [JsonProperty("appLanguage")] public string? AppLanguage { get; set; }
        /// <summary>
        /// The JSON name differs from the property's here and in the next line; the backend knows
        /// only the short form.
        /// </summary>
        [JsonProperty("isInJx")] public bool IsInNelvoMasters { get; set; }
        [JsonProperty("everInJx")] public bool HasEverBeenInNelvoMasters { get; set; }
        [JsonProperty("journeyId")] public string? JourneyId { get; set; }
        [JsonProperty("collectableId")] public int CurrentCollectableId { get; set; }
        [JsonProperty("collectableCount")] public int AmountOfCollectedCollectables { get; set; }
        /// <summary>
        /// With Ignore, a null id is left out of the JSON completely, rather than written as null.
        /// The same holds for the Apple id.
        /// </summary>
        [JsonProperty("fbId", DefaultValueHandling = DefaultValueHandling.Ignore)] public string? FacebookId { get; set; }
        [JsonProperty("appleId", DefaultValueHandling = DefaultValueHandling.Ignore)] public string? AppleId { get; set; }
        [JsonProperty("firstSession")] public bool FirstSession { get; set; }
        [JsonProperty("afStatus")] public string? AfStatus { get; set; }
        [JsonProperty("mediaSource")] public string? MediaSource { get; set; }
        [JsonProperty("campaignName")] public string? CampaignName { get; set; }
        [JsonProperty("campaignId")] public string? CampaignId { get; set; }
    }

    /// <summary>Fills in a part of this data. All bound providers are called.</summary>
    public interface IProfileSegmentationDataProvider
    {
        /// <summary>
        /// Providers change the same object in turn, so each should set only the properties it
        /// knows: if two write the same one, the later call wins.
        /// </summary>
        void UpdateSegmentationObject(ProfileSegmentationData segmentation);
    }
}
