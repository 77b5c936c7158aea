using Core.Data.Runtime;
using Data.DataBaseNS;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.GameLoop.Restart;

/// <summary>Tells who it was, and on which device.</summary>
public sealed class UserDeletedSignal : Signal<string, string>;

/// <summary>Deletes everything about the player on request, and restarts the game.</summary>
public sealed class RemoveUserDataCommand(IUserInfo userInfo)
{
    public void Execute()
    {
        var (userId, clientDeviceId) = (userInfo.UserId, userInfo.ClientDeviceId);
        LegacyKeyValueStore.DeleteAll();
        LegacyKeyValueStore.Save();
        new CleanDataModelsCommand().Execute();
        SignalBus.Get<UserDeletedSignal>().Invoke(userId, clientDeviceId);
        new RestartGameCommand("User Delete").Execute();
    }
}
