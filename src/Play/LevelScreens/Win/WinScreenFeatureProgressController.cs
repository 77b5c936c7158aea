/*
 * Moves the bar of the current feature by the step just won and, when it is full, leads on to the
 * next feature. Initialize stores the data and shows the state before the win; ShowProgressAsync
 * then animates the step, opens a popup, waits until it is closed and plays the public scenarios,
 * which the owner of this component supplies. Construct comes before Initialize, which needs the
 * logger if there is no data.
 */
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.ContentChests;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>Shows how near the next new thing has come, and presents it when it is there.</summary>
public sealed class WinScreenFeatureProgressController(
    ProgressBarComponent featureUnlockProgress, SceneObject featureUnlockImageHolder, LocalizedText title)
    : Component
{
    public const string Title = "Next surprise";

    /// <summary>How long the full bar is visible before it is covered by what it has brought.</summary>
    private const float FullBarSeconds = 0.2f;

    private const string Tag = nameof(WinScreenFeatureProgressController);

    private static readonly AddressableAsset featureUnlockPopup = new("FeatureUnlockPopup"), journeyChestUnlockPopup = new("JourneyChestPopup");

    private ILogger _logger = null!;
    private IPopupService _popupService = null!;
    private WinScreenFeatureProgressData? _data;

    /// <summary>
    /// The steps after an unlock, in order: the feature gets its check mark; it makes room; the next one slides in.
    /// </summary>
    public ScenarioBase? showCheckMarkScenario, makeRoomScenario, progressBarSlideScenario;

    [Inject]
    public void Construct(ILogger logger, IPopupService popupService) => (_logger, _popupService) = (logger, popupService);

    public void Initialize(WinScreenFeatureProgressData? data)
    {
        _data = data;
        if (data == null)
        {
            _logger.Error("WinScreenFeatureProgressData is null, feature progress won't be shown", Tag);
            return;
        }
        // The bar starts one step back, so that ShowProgressAsync can show the gain. At 15 of 15
        // it stands at 14 first and then moves to 15.
        featureUnlockProgress.SetProgress(data.CurrentFeatureProgress - 1, 0, data.CurrentFeatureTarget);
        Announce(data.CurrentFeatureTypeToViewData);
    }

    public async Task ShowProgressAsync()
    {
        // Without data from Initialize there is nothing to animate.
        if (_data is not { } data)
            return;
        await featureUnlockProgress.ShowProgressAsync(data.CurrentFeatureProgress - 1, data.CurrentFeatureProgress, 0, data.CurrentFeatureTarget);
        if (!data.CurrentFeatureProgressCompleted)
            return;
        await Wait.Seconds(FullBarSeconds, Token);
        await ShowFeatureUnlockedPopup(data);
        await showCheckMarkScenario.ExecuteCommandsSafe();
        // The screen may have been left during the popup or the check mark.
        if (!IsDestroyed && data.ShouldShowNextFeatureProgress)
            await ShowNextFeatureToUnlock(data);
    }

    private async Task ShowFeatureUnlockedPopup(WinScreenFeatureProgressData data)
    {
        // The gifts are looked up for the journey chest alone. If there are none, even that
        // feature is shown in the common popup.
        var gifts = data.CurrentFeatureName == FeatureUnlockDataAsset.JourneyChest ? ContentChestData.GetPreviousBlockStepGiftData(false) : [];
        var view = gifts.Count > 0
            ? await _popupService.ShowAsync(journeyChestUnlockPopup, GenericRewardsData.FromGifts(gifts))
            : await _popupService.ShowAsync(featureUnlockPopup, data);
        // A popup that doesn't appear is only logged. The caller goes on with the check mark and
        // the next feature.
        if (view == null)
        {
            _logger.Error($"FeatureUnlockPopup view is null. Current feature name: {data.CurrentFeatureName}", Tag);
            return;
        }
        await Wait.Until(() => view.IsClosed);
    }

    private async Task ShowNextFeatureToUnlock(WinScreenFeatureProgressData data)
    {
        await makeRoomScenario.ExecuteCommandsSafe();
        if (IsDestroyed)
            return;
        // The bar and picture change between the two scenarios: after the old content has made
        // room and before the new one slides in.
        featureUnlockProgress.SetProgress(0, 0, data.NextFeatureTarget);
        Announce(data.NextFeatureTypeToViewData);
        await progressBarSlideScenario.ExecuteCommandsSafe();
    }

    /// <summary>An area's sticker alone doesn't tell what comes.</summary>
    private void Announce(FeatureUnlockTypeToView? feature)
    {
        // A pack such as "Toy Town" is named, while the masters' rounds and features without an
        // area appear under the general title.
        if (feature is { Area: { } area, FeatureUnlockName: var name } && area != IslandLook.Masters)
            title.SetLocalization(name, name);
        else
            title.SetLocalization(Title, Title);
        InstantiateImageHolder(feature);
    }

    private void InstantiateImageHolder(FeatureUnlockTypeToView? feature)
    {
        // The loop relies on DestroyNow taking the child out at once, as it asks for the first
        // child again until none is left.
        while (featureUnlockImageHolder.ChildCount > 0)
            featureUnlockImageHolder.Child(0).DestroyNow();
        if (feature is { LacksSticker: true })
            _logger.Error($"Failed to load Content block stricker{feature.FeatureUnlockName}", Tag);
        // The width of the holder sets the size of the picture. Without a view the holder stays
        // empty.
        if (feature?.FeatureUnlockView is { } view)
            featureUnlockImageHolder.Add(view(Placing.RectOf(featureUnlockImageHolder).SizeDelta.X).At(0, 0));
    }
}
