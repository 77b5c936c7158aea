using Core.Data.Runtime;
using Nelvora.Core.StartUp;
using Nelvora.Game.Outside;
using Data.DataBaseNS;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.GameLoop.Restart;

/// <summary>Forgets everything about the player, as they have asked, and begins anew.</summary>
public sealed class RemoveUserDataCommand(IUserInfo userInfo)
{
    public void Execute()
    {
        var (userId, clientDeviceId) = (userInfo.UserId, userInfo.ClientDeviceId);
        LegacyKeyValueStore.DeleteAll();
        LegacyKeyValueStore.Save();
        new CleanDataModelsCommand().Execute();
        ServiceLocator.Get<OutsideServices>()?.Report(
            "statistics", "user_deleted", new { user_id = userId, client_device_id = clientDeviceId, source = "client", reason = "succeeded" });
        new RestartGameCommand("User Delete").Execute();
    }
}
