using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.Perks.Runtime;

/// <summary>The advantages that buyers of a pass have while the pass lasts.</summary>
public enum PerkType
{
    IncreaseLivesRefillTo8 = 0,
    GoldenFrameAndName = 1,
    AdditionalTicketDailyPuzzle = 2,
}

public interface IPerksService
{
    bool IsPerkActive(PerkType perkType);
}

public sealed class PerkActivatedSignal : IdentitySignal<PerkType>;
public sealed class PerkDeactivatedSignal : IdentitySignal<PerkType>;
