using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

/// <summary>How far the backend knows the player to be, in the old document and in the new states, and who the player is elsewhere.</summary>
public sealed record LoginProgressInfo(
    [property: JsonProperty("progress")] long Progress = 0,
    [property: JsonProperty("forceFetch")] bool ForceFetch = false,
    [property: JsonProperty("newSystemProgress")] long NewSystemProgress = 0,
    [property: JsonProperty("newSystemForceFetch")] bool NewSystemForceFetch = false,
    [property: JsonProperty("newSystemForceFetchPerNs")] Dictionary<string, bool>? NewSystemForceFetchPerNs = null,
    [property: JsonProperty("socialAvatarUrl")] string? SocialAvatarUrl = null,
    [property: JsonProperty("socialUserName")] string? SocialUserName = null,
    [property: JsonProperty("beginsAnew")] bool BeginsAnew = false);

/// <summary>An answer to a login has been taken in.</summary>
public sealed class OnProcessLoginResponseSignal : Signal<LoginProgressInfo>;

/// <summary>The name and the picture that the player has elsewhere.</summary>
public sealed class OnSocialDataUpdatedSignal : Signal<string?, string?>;
