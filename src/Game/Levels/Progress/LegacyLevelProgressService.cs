/*
 * Hands out levels by their place in the lists of the level source, with no regard to the player.
 * GetLevel takes regular levels from the main list and, past its end, from the looping one;
 * masters' places are left to MastersLevelOrder, which walks through the groups. Levels of both
 * kinds pass through From, which records the list their boards came from before returning them.
 */
using Core.GameLoop;
using FeatureToggles.Runtime;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Game.Masters;
using Quillfen.Nelvora.DailyPuzzle.Runtime;

namespace Levels;

/// <summary>The same levels for everybody, in the order of the game's own lists.</summary>
public sealed class LegacyLevelProgressService(
    IPlayerProgress playerProgress, INelvoMasterProgressService nelvoMasterProgressService,
    ILevelRecoveryModeStateProvider levelRecoveryModeStateProvider,
    IConfigDefaultsService configDefaultsService, IDailyPuzzleController? dailyPuzzleController = null)
    : LevelProgressBase(playerProgress, nelvoMasterProgressService, levelRecoveryModeStateProvider, configDefaultsService, dailyPuzzleController)
{
    /// <summary>
    /// Built anew at each access, so it follows the source that was set last, and it throws while
    /// none is set.
    /// </summary>
    private MastersLevelOrder MastersOrder => new(Source.NelvoMasterMainProgression, Source.NelvoMasterLoopingProgression);

    public override int? GetLevelIdByProgress(int progress) => null;

    /// <summary>None: events name the levels of their own.</summary>
    public static List<int> GetSecondaryLevelIds() => [];

    public override UniqTileCountLevelModel GetLevel(int progress)
    {
        // With 300 main levels, progress 299 takes the last of them and 300 is place 0 of the
        // looping list. If that list has 50 levels, 350 is place 0 again; if it is empty, the
        // answer is an empty model.
        var main = Source.MainProgression;
        return progress < main.Length
            ? From("FullRandomLevels", main[progress])
            : From("SecondFullRandomLevels", MastersLevelOrder.Repeat(Source.LoopingProgression, progress - main.Length));
    }

    public override UniqTileCountLevelModel GetNelvoMasterLevel(int progress) => From(MastersOrder.ListAt(progress), MastersOrder.LevelAt(progress));
    public override int GetNelvoMastersLoopingLevel(int mastersProgress) => MastersOrder.NumberAt(mastersProgress);

    private static UniqTileCountLevelModel From(string list, UniqTileCountLevelModel level)
    {
        NoteOrigin(level.uniqTileBoardModels.Select(static board => board.id), list);
        return level;
    }
}
