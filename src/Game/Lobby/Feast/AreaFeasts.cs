using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Containers;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>Whoever has won an area's last level is celebrated as soon as he is back, or when he comes the next time. Without it the prize waits in the collection.</summary>
public sealed class AreaFeasts(IContentBlockCollection collection, IPopupService popups) : ILobbyActionSource
{
    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority)
    {
        if (Next() != null)
            yield return new Feast(this, priority);
    }

    private ContentBlockViewData? Next() => collection.CollectionRewardsEnabled
        ? collection.GetContentBlocksData().FindLast(static block => block is { State: ContentBlockState.Claimable, Rewards: not null }) : null;

    private async Task Show()
    {
        // It may have been claimed in the collection meanwhile.
        if (Next() is { } block && await popups.ShowAsync(new AddressableAsset(AreaFeastPopup.Address), block) is { } popup)
            await popup.UntilClosed();
    }

    private sealed class Feast(AreaFeasts feasts, int priority) : GameAction(priority), IOwed
    {
        public override bool ShouldBlockFlow => true;
        public override void Run() => RunToTheEnd(feasts.Show);
    }
}

[RootInstaller]
public sealed class AreaFeastsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<AreaFeasts>().AsInterfaces().Single();
}
