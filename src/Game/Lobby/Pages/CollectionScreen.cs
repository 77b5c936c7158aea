/*
 * Lays out the lobby's page of level packs and fills its list from an injected pack collection.
 * The constructor only builds the parts; Construct must have supplied the services before Activate
 * or OnPageSelected runs, because both read them. Each of these two hands the list fresh packs
 * through ShowPacks, and selecting the page also reports the view and clears a pending
 * notification. A pack claimed in the list comes back through Celebrate, which opens a popup. The
 * sample shows the same page with a fixed set of packs.
 */
using Analytics.GameStats;
using Levels;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.ContentPacks.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Lobby.Feast;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>The lobby's page with the packs of levels: those that are won, the present one, and what is still to come.</summary>
public sealed class CollectionScreen : Screen
{
    private const float ScrollOffset = 0.5f;

    /// <summary>
    /// Assigned inside the layout expression of the constructor, which hands it Celebrate as its
    /// callback. It stays empty until ShowPacks first runs.
    /// </summary>
    private readonly ContentBlockList contentBlockList;
    private IContentBlockCollection _contentBlockService = null!;
    private ContentBlocksDataModel _contentBlocksDataModel = null!;
    private IPopupService _popups = null!;

    [Template("CollectionScreen")]
    public CollectionScreen() =>
        Screen(
            Glass(),
            new PageStrip(),
            Ribbon("Collection", 760, Orange, 130).Top(PageStrip.Below),
            (contentBlockList = new(1125, 1866, Celebrate)).SceneObject.Top(350))
            .With(this);

    [Inject]
    public void Construct(IContentBlockCollection contentBlockService, ContentBlocksDataModel contentBlocksDataModel, IPopupService popups) =>
        (_contentBlockService, _contentBlocksDataModel, _popups) = (contentBlockService, contentBlocksDataModel, popups);

    public override string GetName() => "CollectionScreen";

    /// <summary>
    /// The base goes first, then the list is filled, so the packs are already there if the page is
    /// opened without being selected.
    /// </summary>
    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        ShowPacks();
    }

    public override void OnPageSelected(string impressionSource)
    {
        // The packs may have changed since the lobby opened.
        ShowPacks();
        // Reported on each selection, before the early return below, so a visit counts even when
        // no notification is pending.
        GameStatsManager.OnCollectionView(impressionSource, _contentBlockService.GetUnclaimedCollectionRewardsCount());
        if (!_contentBlocksDataModel.GetNotificationStatus())
            return;
        // The stored flag is cleared before the signal goes out, so a listener that reads the
        // model finds false as well. With the flag already false, neither step runs.
        _contentBlocksDataModel.SetNotificationStatus(false);
        SignalBus.Get<CollectionNotificationUpdateSignal>().Invoke(false);
    }

    private void ShowPacks() =>
        contentBlockList.Initialize(_contentBlockService.GetContentBlocksData(), _contentBlockService.GetNextIndex(), ScrollOffset);

    /// <summary>
    /// The constructor passes this on before _popups is set. That works because the field is read
    /// only when a pack is claimed. Nothing awaits the popup, so the list carries on at once.
    /// </summary>
    private void Celebrate(ClaimedPack claimed) => _popups.ShowAsync(new AddressableAsset(AreaFeastPopup.Address), claimed).Forget();

    [Sample("collection")]
    public static SceneObject Sample()
    {
        // Bound before the screen is created, so that Construct can receive these packs.
        GameHost.Current.Part<ShownAlone>().Services.BindInstance<IContentBlockCollection>(new ExamplePacks(
        [
            Block("Coming soon", "gift", ContentBlockState.ComingSoon),
            Block("Candy Beach", "donut", ContentBlockState.Locked, from: 45, scenery: "candyBeach"),
            Block("Deep Winter", "penguin", ContentBlockState.Current, from: 30, won: 6, scenery: "deepWinter"),
            Block("Toy Town", "rocket", ContentBlockState.Claimable, from: 15, scenery: "toyTown"),
            Block("Sunny Garden", "apple", ContentBlockState.Unlocked),
        ]));
        return SampleOpening.InLobby(SampleOpening.Open(new CollectionScreen(), new ScreenArguments()), place: 0);

        // Every example pack has a target of 15 and the same two rewards. Deep Winter, with won:
        // 6, therefore shows 6 of 15, and the packs that pass from start at 15, 30 and 45.
        static ContentBlockViewData Block(string name, string picture, ContentBlockState state, int from = 0, int won = 0, string scenery = "") =>
            new()
            {
                Id = name,
                Sticker = new ResourceAsset("sprites/" + picture),
                State = state,
                Scenery = scenery,
                UnlockLevel = from,
                Target = 15,
                Progress = won,
                Rewards = new GenericRewardsData(
                    [new GenericRewardData("basic", 0, (int)GiftType.Coin, 200), new GenericRewardData("basic", 4, (int)GiftType.Booster, 2)]),
            };
    }

    /// <summary>
    /// Only ever turns the notification on; turning it off is left to OnPageSelected.
    /// </summary>
    protected override void LateStart()
    {
        fadeAnimationOpenDuration = 0.5f;
        fadeAnimationCloseDuration = 0.2f;
        if (_contentBlockService.GetCollectionRewardIndicatorStatus())
            SignalBus.Get<CollectionNotificationUpdateSignal>().Invoke(true);
    }

    private sealed class ExamplePacks(List<ContentBlockViewData> packs) : IContentBlockCollection
    {
        public List<ContentBlockViewData> GetContentBlocksData() => packs;
        /// <summary>
        /// Gives 2 for the sample's list, where Deep Winter is third, and -1 if no pack is Current.
        /// </summary>
        public int GetNextIndex() => packs.FindIndex(static pack => pack.State == ContentBlockState.Current);
        public void UpdatePack() { }
        public int GetUnclaimedCollectionRewardsCount() => 0;
        /// <summary>
        /// False keeps LateStart from sending its signal in the sample.
        /// </summary>
        public bool GetCollectionRewardIndicatorStatus() => false;
    }
}
