using Quillfen.Nelvora.Common.Common;

namespace Modules.Prebooster;

public sealed class PreboosterUnlockedSignal : Signal<PreboosterUnlockedSignal.Payload>
{
    /// <param name="isDefault">The configuration names no level of its own.</param>
    public sealed record Payload(string preboosterName, int minLevel, bool isDefault);
}

/// <summary>Carries the booster's name in tutorials.</summary>
public sealed class PreboosterFreeUsedSignal : Signal<string>;

public sealed class TimeLimitedPreboosterActivated : Signal<TimeLimitedPreboosterActivated.Payload>
{
    /// <param name="duration">In seconds.</param>
    public sealed record Payload(string type, float duration);
}

public sealed class PreboosterSpentFromTheInventorySignal : Signal<PreboosterSpentFromTheInventorySignal.Payload>
{
    /// <param name="TimeLeft">In seconds, or 0 for a counted booster.</param>
    public sealed record Payload(string AnalyticName, int TimeLeft);
}

/// <summary>The flag is true if the player hasn't chosen it.</summary>
public sealed class PreboosterSelectedSignal : Signal<PreBoosterKind, bool>;
public sealed class PreboosterUnSelectedSignal : Signal<PreBoosterKind>;
public sealed class PreBoosterUsedInLevelSignal : Signal<PreBoosterKind>;

public sealed record NumberOfPreboosterWhenStartingTheLevelPayload(int TotalActive, int FromBubble, int FromInventory);
public sealed class NumberOfPreboosterWhenStartingTheLevel : Signal<Dictionary<PreBoosterKind, NumberOfPreboosterWhenStartingTheLevelPayload>>;
