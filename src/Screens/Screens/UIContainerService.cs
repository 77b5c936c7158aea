/*
 * Passes calls on to the current UIContainer. The container is looked up at each call and not
 * kept, so the service can be created before there is one. The installer binds the service once,
 * under its interfaces and its own type, beside the screen registry and the loader.
 */
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.ActionSequencer;

namespace Quillfen.Nelvora.UI.Runtime;

/// <summary>The <see cref="UIContainer"/> for those who get their services handed in.</summary>
public interface IUIContainerService
{
    int GetPopupIncrementedOrder();
    void DontBlockInput();
    void BlockInput();
    bool IsStoreActive();
    void MakeUiInteractable(object? key = null);
    void MakeUiNotInteractable(object? key = null);

    /// <summary>The player can't touch anything until the action has ended or failed.</summary>
    Task RunBlockedAction(Func<Task> action);
}

public sealed class UIContainerService : IUIContainerService, ILobbySight
{
    /// <summary>
    /// Without a container the comparison with true fails, so the answer is false, whereas the
    /// members that use Container throw.
    /// </summary>
    public bool IsCovered => UIContainer.Instance?.HasPopupOverLobby == true;

    private static UIContainer Container => UIContainer.Instance ?? throw new InvalidOperationException("there are no screens yet");

    public int GetPopupIncrementedOrder() => Container.GetPopupIncrementedOrder();
    public void DontBlockInput() => Container.DontBlockInput();
    public void BlockInput() => Container.BlockInput();
    public bool IsStoreActive() => Container.IsStoreActive();
    public void MakeUiInteractable(object? key = null) => Container.MakeUIInteractable(key);
    public void MakeUiNotInteractable(object? key = null) => Container.MakeUINotInteractable(key);

    public async Task RunBlockedAction(Func<Task> action)
    {
        // Stands before the try: if there is no container it throws, the action never starts, and
        // there is nothing to give back.
        BlockInput();
        try
        {
            // Awaited inside the try, so that touches stay blocked until the task has ended and
            // not just until it has started. A failure still reaches the caller, after the
            // release.
            await action();
        }
        finally
        {
            DontBlockInput();
        }
    }
}

[RootInstaller]
public sealed class UIContainerInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.BindInstance(ScreenRegistry.Create());
        container.Bind<UILoader>().Single();
        container.Bind<UIContainerService>().AsInterfaces().AsSelf().Single();
    }
}
