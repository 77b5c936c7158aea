/*
 * Fills one place in a row with the look for a reward. Initialize asks for an asset by the
 * reward's name: Load instantiates it if there is one, and otherwise a look is built in code. Both
 * ways end in Show, which keeps the look in _shown. Since loading takes time, text attributes and
 * the wish to disable tooltips may arrive earlier, so they are kept in fields for Show to apply.
 */
using Modules.Gift.Scripts;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>
/// Loads the look that the backend has for a reward's name. Chests and packs without one are drawn by the game, and unknown rewards look like a gift.
/// </summary>
public sealed class ContainerGenericRewardView : RewardView
{
    private readonly SceneObject _loader;
    private IAssetManager _assetManager = null!;
    private IGenericRewardAssetsService _genericRewardAssetsService = null!;
    private ILogger _logger = null!;
    private GenericRewardView? _shown;
    private RewardTextAttributes? _rewardTextAttributes;
    private bool _disableTooltip;

    public ContainerGenericRewardView() => Group(Size, Size, _loader = DefaultLoaders.Ring(Size * 0.7f).Off()).With(this);

    [Inject]
    public void Construct(IAssetManager assetManager, IGenericRewardAssetsService genericRewardAssetsService, ILogger logger) =>
        (_assetManager, _genericRewardAssetsService, _logger) = (assetManager, genericRewardAssetsService, logger);

    /// <summary>Shows a reward, and completes when it is visible. The row doesn't wait for that.</summary>
    public async Task Initialize(IGenericRewardData reward, GenericRewardOptions options)
    {
        // Has to precede the first use of the injected services, which are null until Construct
        // has run.
        this.Served();
        if (_genericRewardAssetsService.GetAsset(reward.Name, "reward") is { } asset)
            await Load(_assetManager, asset, reward, options);
        else
        {
            var own = OwnLookOf(reward);
            // Chests and packs may lack an asset, so the error is only for rewards that end up
            // with the plain fallback.
            if (own == null)
                _logger.Error($"The asset of generic reward with the name of {reward.Name} was not found.", "generic-rewards");
            own ??= new GenericRewardView();
            SceneObject.Add(own.At(0, 0));
            Show(own, reward, options);
        }
    }

    public override void DisableTooltipOpened()
    {
        _disableTooltip = true;
        _shown?.DisableTooltipOpened();
    }

    public override void UpdateRewardAttributes(RewardTextAttributes attributes)
    {
        _rewardTextAttributes = attributes;
        _shown?.UpdateRewardAttributes(attributes);
    }

    /// <summary>
    /// Without a look there is nothing to count, and the caller continues at once.
    /// </summary>
    public override Task CountUp() => _shown?.CountUp() ?? Task.CompletedTask;

    protected override Vector2 ArrangeFor(float height, bool isAmountBeside)
    {
        _shown?.Fit(height, isAmountBeside);
        // Until the look is there, a square is reserved: a height of 190 gives 190 by 190.
        return _shown?.Room ?? new(height);
    }

    /// <summary>
    /// Returns null for a kind that has no drawing in code. A pack with an unknown name gets
    /// picture 0.
    /// </summary>
    private static GenericRewardView? OwnLookOf(IGenericRewardData reward) => reward switch
    {
        GenericRewardChestData => new(SmallChest(Size, ChestPaints.Of(reward.Name))),
        GenericRewardPackData =>
            new(Icon(GiftPictures.Of(GiftType.Pack, reward.Name switch { "gold" => 4, "silver" => 3, "bronze" => 1, _ => 0 }), Size)),
        _ => null,
    };

    private async Task Load(IAssetManager assets, IAsset asset, IGenericRewardData reward, GenericRewardOptions options)
    {
        // The ring appears only if the asset isn't cached, and one that already shows stays on.
        _loader.Active |= !assets.IsCached(asset);
        var result = await assets.InstantiateAsync(
            asset, new LogOptions(nameof(ContainerGenericRewardView), LogEnabled: true, "AssetManagement"), SceneObject);
        if (result.Result is not { } made)
            return;
        // Releases the look at once if the row has gone in the meantime.
        AtEnd(() => assets.Release(made));
        // This view may have been destroyed during the await, so that is checked before anything
        // is shown.
        if (!IsDestroyed && made.Get<GenericRewardView>() is { } view)
            Show(view, reward, options);
    }

    private void Show(GenericRewardView view, IGenericRewardData reward, GenericRewardOptions options)
    {
        // From here on, calls from the row reach the look directly. What was asked for earlier is
        // applied below.
        _shown = view;
        if (_disableTooltip)
            view.DisableTooltipOpened();
        view.Initialize(reward, options);
        if (_rewardTextAttributes is { } attributes)
            view.UpdateRewardAttributes(attributes);
        // Must follow the assignment of _shown, so that ArrangeFor measures the look and no longer
        // the reserved square.
        Arrange();
        SharpenTexts();
        _loader.Active = false;
    }
}
