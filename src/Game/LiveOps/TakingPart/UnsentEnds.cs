using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Events that are over for the player. Until the backend knows of it, it would let the player in once more.</summary>
public sealed class UnsentEnds(Preferences preferences, IUserInfo user) : UnsentLetters(preferences, user, "UnsentLiveOpEnds")
{
    /// <summary>
    /// The events that must not begin again. If another device's states have replaced an event's prizes, the player can claim them anew.
    /// </summary>
    /// <param name="turn">When this device took over the states.</param>
    public IEnumerable<string> IdsAt(int? turn) =>
        Read().Where(end => (int?)end["turn"] is not { } then || !(turn > then + 1)).Select(static end => (string?)end["eventId"]).OfType<string>();
}
