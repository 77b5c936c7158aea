using Nelvora.Core.Signals;
using Newtonsoft.Json;

namespace Quillfen.Nelvora.Login;

/// <summary>How far the backend knows the player to be, in the old document and in the new states.</summary>
public readonly record struct LoginProgressInfo(
    [property: JsonProperty("progress")] long Progress,
    [property: JsonProperty("forceFetch")] bool ForceFetch,
    [property: JsonProperty("newSystemProgress")] long NewSystemProgress);

/// <summary>An answer to a login has been taken in.</summary>
public sealed class OnProcessLoginResponseSignal : Signal<LoginProgressInfo>;
