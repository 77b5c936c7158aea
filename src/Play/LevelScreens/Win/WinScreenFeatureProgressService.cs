/*
 * Works out which feature the player is heading for and how far it is. The service gathers
 * features from the configuration and the content packs, corrects some levels, sorts them, and
 * finds the neighbours of the current progress in that list. The result counts from the previous
 * feature's level, not from zero, and carries the views that popup and bar draw. ShouldShow
 * properties tell whether there is something to draw, since a missing neighbour is an empty name
 * and not null.
 */
using Levels;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.ContentPacks;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>How far the player is from the last new thing to the next one.</summary>
public sealed record WinScreenFeatureProgressData(
    int CurrentFeatureTarget, int CurrentFeatureProgress, string CurrentFeatureName, int NextFeatureTarget,
    string NextFeatureName, string PreviousFeatureName, FeatureUnlockTypeToView? CurrentFeatureTypeToViewData,
    FeatureUnlockTypeToView? NextFeatureTypeToViewData, FeatureUnlockTypeToView? PreviousFeatureTypeToViewData)
{
    public bool ShouldShowCurrentFeatureProgress => IsShown(CurrentFeatureName, CurrentFeatureTypeToViewData);
    public bool ShouldShowNextFeatureProgress => IsShown(NextFeatureName, NextFeatureTypeToViewData);
    public bool ShouldShowPreviousFeatureProgress => IsShown(PreviousFeatureName, PreviousFeatureTypeToViewData);
    public bool CurrentFeatureProgressCompleted => CurrentFeatureProgress >= CurrentFeatureTarget;

    /// <summary>
    /// Both are needed: the name is empty where no feature was found, and the view is null for a
    /// name that has no entry.
    /// </summary>
    private static bool IsShown(string name, FeatureUnlockTypeToView? view) => name.Length > 0 && view?.FeatureUnlockView != null;
}

public interface IWinScreenFeatureProgressService
{
    /// <summary>Null without a configuration.</summary>
    WinScreenFeatureProgressData? GetWinScreenFeatureProgressData();
}

/// <summary>Calculated for each win, from the player's progress and the levels that unlock features.</summary>
public sealed class WinScreenFeatureProgressService(
    ILogger logger, ILevelStateService levelState, FeatureUnlockDataAsset views, IPlayerProgress playerProgress, INelvoMasterProgressService masters,
    IReadOnlyConfigurationResolver configuration, IContentPacksDataController packs, IGoldenTileService? goldenTiles = null)
    : IWinScreenFeatureProgressService
{
    /// <summary>
    /// The first three have to equal the keys in FeatureUnlockDataAsset, where ViewOf looks them
    /// up, and the names in the configuration, where Place looks for them.
    /// </summary>
    private const string GoldenTiles = "gae", BonusLevel = "qv_bonus_level", SuperBooster = "qv_super_booster", ContentBlock = "contentBlock";

    private IEnumerable<CollectionScreenContentPackData> Packs =>
        packs.AvailableBlocks.Where(static pack => pack.name != ContentBlocksModel.ComingSoonText);

    public WinScreenFeatureProgressData? GetWinScreenFeatureProgressData()
    {
        if (configuration.AdminConfiguration?.LevelCompleteFeatureUnlock is not { } config)
        {
            logger.Error("FeatureUnlockConfigData is null, feature progress won't be shown", nameof(WinScreenFeatureProgressService));
            return null;
        }
        var features = GetSortedFeatures(config);
        // Rounds with the masters continue the count of levels, so 100 levels and 3 rounds make
        // 103.
        var progress = playerProgress.GetProgress + (masters.HasJoined() ? masters.GetProgress() : 0);
        var none = new Feature("", 0, "");
        // With features at 0, 3 and 5 and a progress of 3, the previous one is at 0, the current
        // one at 3 and the next one at 5. That gives 3 of 3, which is complete, and a next target
        // of 2. At a progress of 4 it is 1 of 2 on the way to 5.
        var previous = features.FindLast(feature => feature.Level <= progress - 1) ?? none;
        var index = features.FindIndex(feature => feature.Level > progress - 1);
        // Past the last feature the current one is empty. Its target is then no real distance, and
        // ShouldShowCurrentFeatureProgress is false.
        var current = index < 0 ? none : features[index];
        // The next feature must lie beyond the progress itself. If two features share level 3, the
        // second is passed over at a progress of 3, because its bar would have no length.
        var next = features.Skip(index + 1).FirstOrDefault(feature => feature.Level > progress) ?? none;
        return new WinScreenFeatureProgressData(
            current.Level - previous.Level, progress - previous.Level, current.Name, next.Level - current.Level, next.Name, previous.Name,
            ViewOf(current), ViewOf(next), ViewOf(previous));
    }

    /// <summary>
    /// Packs are looked up by name among the available ones, other features in the list of views.
    /// Either may give null, which hides the feature.
    /// </summary>
    private FeatureUnlockTypeToView? ViewOf(Feature feature) => feature.Category != ContentBlock ? views.GetFeatureTypeToViewData(feature.Name)
        : Packs.FirstOrDefault(pack => pack.name == feature.Name) is { } pack ? FeatureUnlockDataAsset.ViewOf(pack) : null;

    private List<Feature> GetSortedFeatures(FeatureUnlockConfigData config)
    {
        var elements = config.FtueUnlock?.Elements;
        List<Feature> features =
        [
            .. Of("boosters", elements?.Boosters), .. Of("preBoosters", elements?.PreBoosters),
            .. Of("features", elements?.Features), .. Of("blockers", elements?.Blockers),
            .. Packs.Select(static pack => new Feature(pack.name, pack.fromLevel, ContentBlock)),
        ];
        // Without a quest there is no first level.
        Place(features, GoldenTiles, goldenTiles?.GetFirstLevelToShow() ?? -1);
        // Without this configuration the super booster keeps the level from its list.
        if (configuration.AdminConfiguration?.HoleGameSettings?.SuperBoosterSpeederConfigData is { } superBooster)
            Place(features, SuperBooster, superBooster.UnlockLevel);
        Place(features, BonusLevel, levelState.LevelStateData?.GetFirstBonusLevel() ?? -1);
        var priority = config.FtueUnlock?.PriorityList ?? [];
        // Sorting has to follow the calls of Place, which change levels without moving entries. At
        // the same level the priority list decides; a category missing from it has index -1 and so
        // comes before the listed ones.
        features = [.. features.OrderBy(static feature => feature.Level).ThenBy(feature => priority.IndexOf(feature.Category))];
        // So that even the first bar begins at nothing.
        features.Insert(features is [{ Level: 0 }, ..] ? 1 : 0, new Feature("firstItem", 0, "features"));
        return features;
    }

    /// <summary>
    /// Moves a feature to the level where it really comes, or removes it if that is below zero. Golden tiles may be listed in any category.
    /// </summary>
    private static void Place(List<Feature> features, string name, int level)
    {
        // Only a feature that is already listed is moved or removed, and a missing one isn't
        // added. Just the first match is changed.
        var index = features.FindIndex(feature => feature.Name == name && (feature.Category == "features" || name == GoldenTiles));
        if (index < 0)
            return;
        if (level < 0)
            features.RemoveAt(index);
        else
            features[index] = features[index] with { Level = level };
    }

    /// <summary>
    /// A category missing from the configuration yields no features and no error.
    /// </summary>
    private static IEnumerable<Feature> Of(string category, Dictionary<string, int>? levels) =>
        (levels ?? []).Select(feature => new Feature(feature.Key, feature.Value, category));

    private sealed record Feature(string Name, int Level, string Category);
}

[RootInstaller]
public sealed class FeatureUnlockScriptableInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<FeatureUnlockDataAsset>().AsSelf().Single();
}
