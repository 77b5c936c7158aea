/*
 * Joins several perk sources into one answer and turns their events into signals for the rest of
 * the game. Between initialization and deinitialization it listens to each model, translates the
 * backend's names into perk types, and ignores names it doesn't know. Changes to the golden frame
 * perk are also written to the player's credentials and replicated to the backend.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Replication;

namespace Quillfen.Nelvora.Perks.Runtime;

/// <summary>Tells who has which perk, and keeps the player's golden frame in step with its perk.</summary>
public sealed class PerksService(IPerksDataModel[] perksDataModels, IPlayerCredentialsService credentials) : IPerksService, IService
{
    /// <summary>
    /// Read in both directions: by type in IsPerkActive, by name in Known. A type without an entry
    /// here counts as inactive and raises no signal.
    /// </summary>
    private static readonly Dictionary<PerkType, string> PerkTypeName = new()
    {
        [PerkType.IncreaseLivesRefillTo8] = "increaseLivesRefillTo8",
        [PerkType.GoldenFrameAndName] = "goldenFrameAndName",
        [PerkType.AdditionalTicketDailyPuzzle] = "additionalTicketDailyPuzzle",
    };

    public Task InitializeAsync()
    {
        foreach (var model in perksDataModels)
        {
            model.PerksAdded += OnPerksAdded;
            model.PerksRemoved += OnPerksRemoved;
        }
        return Task.CompletedTask;
    }

    /// <summary>
    /// Mirrors InitializeAsync. A handler left behind would keep reacting, and after another
    /// initialization each event would be handled twice.
    /// </summary>
    public Task DeinitializeAsync()
    {
        foreach (var model in perksDataModels)
        {
            model.PerksAdded -= OnPerksAdded;
            model.PerksRemoved -= OnPerksRemoved;
        }
        return Task.CompletedTask;
    }

    public bool IsPerkActive(PerkType perkType) =>
        PerkTypeName.TryGetValue(perkType, out var name) && perksDataModels.Any(model => model.IsPerkActive(name));

    private void OnPerksAdded(List<string> names)
    {
        foreach (var type in Known(names))
        {
            // Asks the models again, so a model has to update its own state before it raises the
            // event.
            if (IsPerkActive(type))
                SignalBus.Get<PerkActivatedSignal>().Invoke(type);
            if (type == PerkType.GoldenFrameAndName)
                SetFrame(PlayerFrames.Golden);
        }
    }

    /// <summary>An old pass may go only after the next one was bought.</summary>
    private void OnPerksRemoved(List<string> names)
    {
        // If two models grant a perk and one drops it, the other still makes it active, so neither
        // signal nor frame changes.
        foreach (var type in Known(names).Where(type => !IsPerkActive(type)))
        {
            SignalBus.Get<PerkDeactivatedSignal>().Invoke(type);
            if (type == PerkType.GoldenFrameAndName)
                SetFrame(PlayerFrames.None);
        }
    }

    /// <summary>A newer backend may name perks that this game doesn't have.</summary>
    private static IEnumerable<PerkType> Known(List<string> names) =>
        names.SelectMany(name => PerkTypeName.Where(perk => perk.Value == name).Select(perk => perk.Key));

    private void SetFrame(int frameIndex)
    {
        // Saved before the signal, so that the replicated state can already contain the new frame.
        credentials.SetPlayerFrameIndex(frameIndex);
        SignalBus.Get<ReplicateStateToBackendSignal>().Invoke();
    }
}

[RootInstaller]
public sealed class PerksInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<PerksService>().AsInterfaces().Single();
}
