using Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime.Signals;
using Nelvora.Engine.Drawing;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.MiniGames;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SecondaryProgression.Runtime;

namespace Modules.MiniGameLiveOp.MiniGames.SaveThePiggy.Runtime;

/// <summary>Lets the game's services work for an event, from its first news to its end.</summary>
public sealed class SaveThePiggyStrategy(
    MiniGameLiveOpData liveOp, SaveThePiggyStagesController stages, ISaveThePiggyDataProvider dataProvider,
    ISaveThePiggyService service, ISaveThePiggyCooldownController cooldown, ISaveThePiggyNotificationController notifications,
    ISaveThePiggyTutorialController tutorial, IAssetManager assets, Container container, ILogger logger)
    : IMiniGameStrategy
{
    public const string LOG_TAG = "save_the_piggy";

    private readonly Listeners _signals = new();
    private readonly SaveThePiggyAnalyticsController _analyticsController = container.Create<SaveThePiggyAnalyticsController>();
    private readonly List<Sprite> _thumbnails = [];
    private bool _isServicesInitialized, _hasEnded;

    /// <summary>Players claim them in the list of stages.</summary>
    public bool ShouldClaimStageRewards => false;
    public bool HasOwnReports => true;

    /// <summary>A later configuration only counts from the next start on.</summary>
    public bool TryInitializeData(JToken? config, MiniGameLiveOpDataModel state)
    {
        var gameData = config?.ToObject<SecondaryProgressionConfig>();
        if (!SecondaryProgressionUtility.TryValidateConfig(gameData, out var error))
        {
            logger.Error("SaveThePiggy config validation failed: " + error, LOG_TAG);
            return false;
        }
        if (_isServicesInitialized)
            return true;
        _isServicesInitialized = true;
        dataProvider.Initialize(liveOp.EventId, gameData!, stages);
        // Reports of a stage must still find it as the current one: they come before the service, which goes on to the next.
        _analyticsController.Initialize(liveOp.EventId, stages);
        stages.SetAnalyticsController(_analyticsController);
        service.Initialize(stages);
        cooldown.Initialize(gameData!);
        tutorial.Initialize(liveOp.EventId);
        _signals.Listen<MiniGameShowTutorialSignal>((int _) => SignalBus.Get<SaveThePiggyShowTutorialSignal>().Invoke(), liveOp.EventId);
        return true;
    }

    public MiniGameBaseViewData GetViewData() => new() { IconContainerType = IconContainerType.LobbyBottomLeft };

    /// <summary>The list of stages opens with all its pictures. One that can't be had is no reason to wait.</summary>
    public async Task<bool> TryPreloadAssets()
    {
        notifications.Initialize(liveOp.IsFirstActivation);
        var thumbnails = dataProvider.GetStagesViewData(0).Select(static stage => stage.Thumbnail).OfType<IAsset>().Distinct();
        var loaded = await Task.WhenAll(
            thumbnails.Select(thumbnail => assets.LoadAssetAsync<Sprite>(thumbnail, new LogOptions(LOG_TAG, LogEnabled: true, "AssetManagement"))));
        _thumbnails.AddRange(loaded.Select(static load => load.Result).OfType<Sprite>());
        if (_hasEnded)
            ReleaseThumbnails();
        return true;
    }

    public void Deinitialize()
    {
        _signals.End();
        service.Deinitialize();
        cooldown.Deinitialize();
        notifications.Deinitialize();
        tutorial.Deinitialize();
        _hasEnded = true;
        ReleaseThumbnails();
        _analyticsController.Deinitialize();
    }

    private void ReleaseThumbnails()
    {
        _thumbnails.ForEach(assets.Release);
        _thumbnails.Clear();
    }
}
