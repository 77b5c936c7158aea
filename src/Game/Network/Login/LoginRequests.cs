using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

/// <summary>How the player has heard of the game.</summary>
public sealed class InstallationPayload
{
    [JsonProperty("firstSession")] public bool FirstSession { get; set; }
    [JsonProperty("afStatus")] public string AfStatus { get; set; } = "";
    [JsonProperty("mediaSource")] public string MediaSource { get; set; } = "";
    [JsonProperty("campaignName")] public string CampaignName { get; set; } = "";
    [JsonProperty("campaignId")] public string CampaignId { get; set; } = "";
}

public sealed record LoginRequestPayloadSocialData([property: JsonProperty("displayName")] string DisplayName);

/// <summary>A login by the device's token.</summary>
public sealed class LoginRequest
{
    [JsonProperty("nelvoId")] public string? NelvoId { get; set; }
    [JsonProperty("progress")] public int Progress { get; set; }
    [JsonProperty("socialData")] public LoginRequestPayloadSocialData? SocialData { get; set; }
    [JsonProperty("forcedProfile")] public string? TargetProfileName { get; set; }
    [JsonProperty("sessionId")] public string? SessionId { get; set; }
    [JsonProperty("sessionNumber")] public int SessionNumber { get; set; }
    [JsonProperty("installationPayload")] public InstallationPayload? InstallationPayload { get; set; }

    /// <summary>The device goes back to the player whom it had before a sign-in.</summary>
    [JsonProperty("signedOut", DefaultValueHandling = DefaultValueHandling.Ignore)] public bool HasSignedOut { get; set; }
}

/// <summary>A login by the token of a social account.</summary>
public sealed record SocialTokenLoginRequest(
    [property: JsonProperty("token")] string Token,
    [property: JsonProperty("nelvoId")] string? NelvoId,
    [property: JsonProperty("progress")] int Progress,
    [property: JsonProperty("sessionId")] string SessionId,
    [property: JsonProperty("sessionNumber")] int SessionNumber,
    [property: JsonProperty("source")] string? Source);

/// <summary>A login by the id that a device has been linked with.</summary>
public sealed record SocialIdLoginRequest(
    [property: JsonProperty("socialId")] string SocialId,
    [property: JsonProperty("nelvoId")] string NelvoId,
    [property: JsonProperty("progress")] int Progress,
    [property: JsonProperty("sessionId")] string SessionId,
    [property: JsonProperty("sessionNumber")] int SessionNumber,
    [property: JsonProperty("source")] string? Source);

/// <summary>The provider's name becomes a part of the address; its id is a token or a user id, as the login wants it.</summary>
public sealed record BackendSocialLoginDetailsData(string ProviderName, string ProviderId, string SessionId, int SessionNumber, string? Source);
