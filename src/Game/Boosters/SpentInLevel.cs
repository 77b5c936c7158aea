using Data.DataBaseNS;
using Levels;
using Modules.Booster.Scripts;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Levels.Recovery;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Boosters;

/// <summary>
/// What the player spends in a level is saved at once, but the level itself only a moment later. If the game ends in between, the level returns to
/// its last saved state, and the player gets back what was spent since.
/// </summary>
public sealed class SpentInLevel(ILevelRecoveryModeStateProvider recovery, IBoosterInventoryService boosters)
    : GameService, ILevelRecoveryStateCustomData
{
    public string LevelRecoveryDomain => "Spent";

    private static LevelHistory Level => LevelHistoryData.GetLastLevelHistory();

    public override Task InitializeAsync()
    {
        Listen<LevelRecoverySnapShotSignal>(GiveBack);
        return Task.CompletedTask;
    }

    public static void Note(int coins) => Note(new SpentOnce { coins = coins });
    public static void Note(BoosterType booster) => Note(new SpentOnce { booster = booster });
    public static void NoteOwedRevive(bool hadCompass) => Note(new SpentOnce { owedRevives = 1, owedCompasses = hadCompass ? 1 : 0 });

    /// <summary>How many of the expenses the saved level already includes.</summary>
    public JToken Serialize() => Level.spent.Count;

    private static void Note(SpentOnce spent)
    {
        Level.spent.Add(spent);
        LevelHistoryData.SaveData();
    }

    private void GiveBack()
    {
        if (Level.levelState == LevelState.LevelWon
            || !recovery.TryLoadGameStateData<int>(LevelRecoveryDomain, out var known)
            || known >= Level.spent.Count)
            return;
        BaseData.SaveTogether(() =>
        {
            foreach (var spent in Level.spent.Skip(known))
            {
                PlayerData.Coin += spent.coins;
                LevelHistoryData.Instance.model.owedRevives += spent.owedRevives;
                LevelHistoryData.Instance.model.owedCompasses += spent.owedCompasses;
                if (spent.booster is { } booster)
                    boosters.GetBoosterHandler(booster).Add(1);
            }
            Level.spent.RemoveRange(known, Level.spent.Count - known);
            LevelHistoryData.SaveData();
        });
    }
}
