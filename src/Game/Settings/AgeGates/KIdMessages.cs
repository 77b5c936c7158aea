using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Quillfen.Nelvora.KIdAgeVerification;

[JsonConverter(typeof(StringEnumConverter))]
public enum AgeStatus
{
    [EnumMember(Value = "NOT_SET")] NotSet = 0,
    [EnumMember(Value = "UNKNOWN")] Unknown = 1,
    [EnumMember(Value = "MINOR")] Minor = 2,
    [EnumMember(Value = "AGE_NOT_RESTRICTED")] AgeNotRestricted = 3,
}

/// <summary>The result of the check outside of the game.</summary>
public sealed class KIdVerificationStatusMessage
{
    [JsonProperty("status")] public AgeStatus AgeStatus { get; set; }

    /// <summary>How the outside service calls it, and how it has found out. Only reports want to know.</summary>
    [JsonProperty("ageCategory")] public string? KIdStatus { get; set; }
    [JsonProperty("method")] public string? KIdMethod { get; set; }
}

public sealed record SetAgeStatusRequest([property: JsonProperty("status")] string Status);

/// <summary>The page on which players can prove their age.</summary>
public sealed record AgeStatusResponse([property: JsonProperty("url")] string? Url);

/// <summary>Asks players of some countries for their age.</summary>
public interface IKIdAgeVerificationService
{
    /// <param name="kidAgeStatus">The status that the backend has already sent.</param>
    /// <param name="kidUrl">The page where players can prove their age, unless the backend sends a newer one.</param>
    /// <param name="popup">Explains the question to the player, or why the game can't be played.</param>
    Task<bool> IsUserApproveToGame(string? kidAgeStatus, string? kidUrl, IKIdAgeVerificationPopup popup);
}

/// <summary>Each ends when the player has confirmed it.</summary>
public interface IKIdAgeVerificationPopup
{
    Task ShowInfoPopupNewUsers();
    Task ShowInfoPopupExistingUsers();
    Task ShowBlockedPopup();
    Task ShowErrorPopup();
}
