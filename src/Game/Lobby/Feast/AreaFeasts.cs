using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Hosting;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.GameLoop.Environment;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Lobby.Feast;

/// <summary>
/// Shows the celebration as soon as the player who has won an area's last level is back in the lobby, or on the next visit. If it can't be
/// shown, the prize waits in the collection.
/// </summary>
public sealed class AreaFeasts(IContentBlockCollection collection, IPopupService popups, AreaChange change, IRewardShow rewards) : ILobbyActionSource
{
    /// <summary>
    /// The priority of the feast: after the level's winnings were counted, and before everything else, since it belongs to the
    /// area that the player has just completed.
    /// </summary>
    private const int First = 1;

    /// <summary>The time for reading the lobby's bars before they make room for the feast.</summary>
    private const float SecondsToRead = 0.35f;

    public IEnumerable<IAction> GetActions(RequestFrom requestFrom, int priority)
    {
        if (News() != null)
            yield return new Feast(this);
    }

    private AreaNews? News()
    {
        var done = Done();
        var next = change.After(done);
        return done != null || next != null ? new(done, next) : null;
    }

    private ContentBlockViewData? Done() => collection.CollectionRewardsEnabled
        ? collection.GetContentBlocksData().FindLast(static block => block is { State: ContentBlockState.Claimable, Rewards: not null }) : null;

    private async Task Show()
    {
        // What the last level has paid arrives in its own area.
        await rewards.ShowEarnings();
        await Wait.Seconds(SecondsToRead);
        if (change.Shown is { } island)
            await island.Grow();
        // It may have been claimed in the collection meanwhile.
        if (News() is not { } news)
            return;
        if (await popups.ShowAsync(new AddressableAsset(AreaFeastPopup.Address), news) is { } popup)
            await popup.UntilClosed();
    }

    private sealed class Feast(AreaFeasts feasts) : GameAction(First)
    {
        public override bool ShouldBlockFlow => true;
        public override void Run() => RunToTheEnd(feasts.Show);
    }
}

[RootInstaller]
public sealed class AreaFeastsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<AreaChange>().Single();
        container.Bind<AreaFeasts>().AsInterfaces().Single();
    }
}
