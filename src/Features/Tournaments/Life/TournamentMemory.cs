using Nelvora.Engine.Storage;
using Quillfen.Nelvora.LiveOps.Runtime;
using Quillfen.Nelvora.Login;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>What the device keeps of an event while it runs, and of all of them.</summary>
public sealed class TournamentMemory(
    ILiveOpModelProvider<TournamentLiveOpModel> models, ILiveOpModelProvider<TournamentCommonDataModel> commonModels, IUserInfo user)
{
    public TournamentLiveOpModel Load(string eventId) => models.Load(KeyOf(eventId));
    public TournamentCommonDataModel LoadCommon() => commonModels.Load(TournamentLiveOpConst.TournamentCommon);

    public void Forget(string eventId)
    {
        PlayerPrefs.Current.Delete(KeyOf(eventId));
        PlayerPrefs.Current.Delete(eventId);
    }

    private string KeyOf(string eventId) => $"{user.UserId}_{eventId}";
}
