using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Events that ended without an open line. Until the backend knows of it, it would let the player in once more.</summary>
public sealed class UnsentEnds(Preferences preferences, IUserInfo user) : UnsentLetters(preferences, user, "UnsentLiveOpEnds")
{
    public IEnumerable<string> Ids => Read().Select(static end => (string?)end["eventId"]).OfType<string>();
}
