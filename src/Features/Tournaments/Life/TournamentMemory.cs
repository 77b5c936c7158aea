/*
 * Loads and deletes stored event data under keys that join the player's id and the event's id, so
 * that players on one device don't share it; the data common to all events has one fixed name.
 */
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>The stored data of each running event, and of all events together.</summary>
public sealed class TournamentMemory(
    ILiveOpModelProvider<TournamentLiveOpModel> models, ILiveOpModelProvider<TournamentCommonDataModel> commonModels, IUserInfo user)
{
    public TournamentLiveOpModel Load(string eventId) => models.Load(KeyOf(eventId));
    public TournamentCommonDataModel LoadCommon() => commonModels.Load(TournamentLiveOpConst.TournamentCommon);

    public void Forget(string eventId)
    {
        // Two keys go: for player 7 and event e1 these are "7_e1" and the bare "e1".
        PlayerPrefs.Current.Delete(KeyOf(eventId));
        PlayerPrefs.Current.Delete(eventId);
    }

    private string KeyOf(string eventId) => $"{user.UserId}_{eventId}";
}
