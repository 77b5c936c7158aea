using Nelvora.Core.StartUp;
using Nelvora.Game.Assets;

namespace Nelvora.Game.StartUp.Scenes;

/// <summary>Has what finds the game's content by address stand ready. It calls back whatever comes of it.</summary>
public sealed class AddressableInitializeCommand(ILogger logger, Action? addressableInitializedAction)
{
    public void Execute()
    {
        try
        {
            NelvoApplication.RootContainer.Resolve<ContentSystem>();
        }
        catch (Exception error)
        {
            logger.Error($"Exception while initializing Addressables {error}", "AssetManagement");
        }
        addressableInitializedAction?.Invoke();
    }
}
