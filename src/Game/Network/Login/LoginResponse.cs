using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

public enum ClientVersionUpdateMode
{
    None = 0,
    /// <summary>A newer version is offered.</summary>
    Soft = 1,
    /// <summary>A newer version is required.</summary>
    Force = 2,
}

public sealed record LoginForceSoftUpdate(
    [property: JsonProperty("type")] ClientVersionUpdateMode Type, [property: JsonProperty("url")] string? Url);

public sealed class LoginAgeVerification
{
    [JsonProperty("status")] public string? Status { get; set; }
    [JsonProperty("url")] public string? Url { get; set; }
}

public sealed class LoginResponseProfileInformation
{
    [JsonProperty("profileGroup")] public string? ProfileGroup { get; set; }
    [JsonProperty("profileId")] public string? ProfileId { get; set; }

    /// <summary>The profile's version.</summary>
    [JsonProperty("changeTimestamp")] public long ChangeTimestamp { get; set; }
    [JsonProperty("changePurpose")] public string? ChangePurpose { get; set; }
    [JsonProperty("reason")] public string? Reason { get; set; }
}

/// <summary>The answer to every kind of login; the last one is kept for play without a connection.</summary>
public sealed class LoginResponse
{
    [JsonProperty("profileData")] public LoginResponseProfileInformation? ProfileData { get; set; }
    [JsonProperty("userId")] public string? UserId { get; set; }
    [JsonProperty("userIdHash")] public string? UserIdHash { get; set; }
    [JsonProperty("token")] public string? Token { get; set; }
    [JsonProperty("forceSoftUpdate")] public LoginForceSoftUpdate? ForceSoftUpdate { get; set; }
    [JsonProperty("country")] public string? TwoLetterIsoCountryCode { get; set; }
    [JsonProperty("userData")] public LoginProgressInfo? UserData { get; set; }
    [JsonProperty("deletionInProgress")] public bool DeletionInProgress { get; set; }

    /// <summary>Proves on the page that deletes accounts who has come.</summary>
    [JsonProperty("deletionTicket")] public string? DeletionTicket { get; set; }
    [JsonProperty("ageVerification")] public LoginAgeVerification? AgeVerification { get; set; }
}

/// <summary>The result of a login. If the account is being deleted, all other fields are empty.</summary>
public sealed record LoginResult(
    bool DeleteUserData, LoginForceSoftUpdate? ClientVersionUpdateData = null, string? UserId = null, LoginProgressInfo? ProgressInfo = null,
    string? KIdAgeStatus = null, string? KIdUrl = null);

/// <summary>The backend's group of settings that the player is in.</summary>
public sealed record ProfileInformation(string? Id, string? Group, long Version, string? ChangeReason, string? ChangePurpose);
