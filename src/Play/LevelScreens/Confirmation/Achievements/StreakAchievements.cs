/*
 * Describes golden tiles and the win streak as things that giving up would lose, and binds both
 * for the container. Their services are optional: without one, the achievement can still be
 * created but is never displayed. Each builds its asset name from a Template constant that the
 * matching view uses too.
 */
using Core.BoardNS;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Golden tiles of the running quest.</summary>
public sealed class GoldenTilesAreYouSureAchievement(
    IOfflineService offlineService, GoldenTileQuestController quest, IGoldenTileService? goldenTiles = null) : IAreYouSureAchievement
{
    /// <summary>
    /// Serves both as the path of the asset and as the name in the view's Template attribute, so
    /// the two can't drift apart.
    /// </summary>
    internal const string Template = "AreYouSure/Assets/Objects/Achievements/GoldenTiles";

    public string Type => "gae_regular";
    public string SubType => "";
    public int Amount => quest.CollectedGoldenTileCount;
    public IAsset ContentAsset { get; } = new ResourceAsset(Template);
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData => new GoldenTilesAreYouSureContentItemData(Amount);

    /// <summary>
    /// Comparing with true also covers a missing service, since the call then gives null.
    /// </summary>
    public bool ShouldDisplay() => !offlineService.IsOffline && Amount >= 1 && goldenTiles?.IsActive() == true;
}

/// <summary>The help that levels won in a row bring into the next one.</summary>
public sealed class LevelWinStreakAreYouSureAchievement(ILevelWinStreakService? streak = null) : IAreYouSureAchievement
{
    /// <summary>
    /// Only the beginning of the name; the number of steps is added. Five steps give "LWS_5" at the
    /// end, and without a service it is "LWS_3". The views offer just these two, so another number
    /// of steps needs a view of its own.
    /// </summary>
    internal const string Template = "AreYouSure/Assets/Objects/Achievements/LWS_";

    public string Type => "levelWinStreak";
    public string SubType => "";
    /// <summary>
    /// Without a service this is zero, for which the view shows no step.
    /// </summary>
    public int Amount => streak?.InitialProgress ?? 0;

    /// <summary>One step for each win that counts.</summary>
    public IAsset ContentAsset => new ResourceAsset($"{Template}{streak?.MaxSteps ?? 3}");
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData => new LevelWinStreakAreYouSureContentItemData(Amount);

    /// <summary>
    /// The service decides this, not the amount above.
    /// </summary>
    public bool ShouldDisplay() => streak?.HasRewardsToLoose() == true;
}

[RootInstaller]
public sealed class AreYouSureAchievementsInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        // Bound by interface, so these are found as IAreYouSureAchievement and not by their class.
        container.Bind<GoldenTilesAreYouSureAchievement>().AsInterfaces().Single();
        container.Bind<LevelWinStreakAreYouSureAchievement>().AsInterfaces().Single();
    }
}
