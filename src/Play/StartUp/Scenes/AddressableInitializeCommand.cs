using Nelvora.Core.StartUp;
using Nelvora.Game.Assets;

namespace Nelvora.Game.StartUp.Scenes;

/// <summary>Creates the service that finds content by address, and calls back whether or not that succeeds.</summary>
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
