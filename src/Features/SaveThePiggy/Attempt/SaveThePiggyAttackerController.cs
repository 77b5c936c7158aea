/*
 * Releases the attackers of each hive at fixed intervals and gives each a piggy to hunt.
 * StartStage just stores the stage and listens; the attack signal makes SpawnAttackers choose the
 * pathfinders and queue all attackers. ReleaseDue then runs on each physics step until the queue
 * is empty. DeinitializeStage ends all this, whether or not the attack has begun.
 */
using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Characters;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers.Characters;

/// <summary>Lets the bees out, one after the other, and shares them out among the piggies.</summary>
public sealed class SaveThePiggyAttackerController : ISaveThePiggyStageController
{
    private readonly Listeners _signals = new();

    /// <summary>The bees that are still in their hives, and after how many seconds each one leaves.</summary>
    private readonly List<(SaveThePiggyAttackerView Attacker, int Index, float Due)> _waiting = [];
    private HashSet<SaveThePiggyAttackerView> _pathfinders = [];
    private SaveThePiggyAttackerConfig _config = null!;
    private SaveThePiggyStageState? _stageState;
    private IDisposable? _release;
    /// <summary>
    /// Physics steps since the attack began, which serve as its clock.
    /// </summary>
    private int _steps;

    public void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState)
    {
        _config = gameController.AttackerConfig;
        _stageState = stageState;
        _signals.Listen<SaveThePiggyAttackStartedSignal>(SpawnAttackers);
    }

    public void DeinitializeStage()
    {
        _signals.End();
        StopWaiting();
        // Has to run before the stage state is cleared, since it finds the attackers there.
        StopAttackers();
        _stageState = null;
    }

    /// <summary>Chooses the attackers that find ways around obstacles: at least one for each piggy, and a given share of all.</summary>
    public static HashSet<SaveThePiggyAttackerView> SelectPathfinders(
        List<SaveThePiggyAttackerView> allAttackers, List<List<SaveThePiggyAttackerView>> attackersByHive, int piggyCount, float chance)
    {
        var total = allAttackers.Count;
        // With 10 attackers, 3 piggies and a chance of 0.4, this gives 4: one for each piggy and
        // one more. A chance of 0 would still give 3.
        var wanted = Math.Max(Math.Max(1, Math.Min((int)MathF.Round(total * chance), total)), Math.Min(piggyCount, total));
        var chosen = new HashSet<SaveThePiggyAttackerView>();
        for (var piggy = 0; piggy < piggyCount; piggy++)
        {
            // The same remainder picks the target in ReleaseDue, so both must change together.
            // With two piggies, the second is hunted by indexes 1, 3 and so on of each hive.
            var hunters = attackersByHive.SelectMany(hive => hive.Where((_, index) => index % piggyCount == piggy));
            if (hunters.FirstOrDefault(hunter => !chosen.Contains(hunter)) is { } hunter)
                chosen.Add(hunter);
        }
        // The count is checked again before each attacker; one already in the set doesn't raise
        // it, so the loop moves on to the next.
        foreach (var attacker in allAttackers.TakeWhile(_ => chosen.Count < wanted))
            chosen.Add(attacker);
        return chosen;
    }

    private void SpawnAttackers()
    {
        // Without piggies the remainders would divide by zero.
        if (_stageState is not { AttackerViewsByHive: { Count: > 0 } hives, PiggyViews.Count: > 0 } state)
            return;
        _pathfinders = SelectPathfinders(state.AttackerViews, hives, state.PiggyViews.Count, _config.PathfindRerouteChance);
        foreach (var hive in hives)
            _waiting.AddRange(hive.Select((attacker, index) => (attacker, index, _config.SpawnDelay * index)));
        _steps = 0;
        _release = GameHost.Current.On(FramePhase.Physics, ReleaseDue);
        // Called at once so that the first of each hive needn't wait for a step. The registration
        // comes before it, because this call may already empty the queue and dispose of it.
        ReleaseDue();
    }

    private void ReleaseDue()
    {
        var now = _steps++ * GameHost.Current.StepSeconds;
        for (var i = 0; i < _waiting.Count;)
        {
            var (attacker, index, due) = _waiting[i];
            // With a delay of 0.5 seconds, index 2 is due after 1 second.
            if (due > now)
            {
                i++;
                continue;
            }
            // The next entry moves into this place, so the position isn't advanced.
            _waiting.RemoveAt(i);
            var piggies = _stageState!.PiggyViews;
            attacker.Activate(piggies[index % piggies.Count], _config, _pathfinders.Contains(attacker));
        }
        if (_waiting.Count == 0)
            StopWaiting();
    }

    private void StopAttackers() =>
        _stageState?.AttackerViews.FindAll(static attacker => attacker.Alive()).ForEach(static attacker => attacker.StopAttack());

    private void StopWaiting()
    {
        _waiting.Clear();
        _release?.Dispose();
        _release = null;
    }
}
