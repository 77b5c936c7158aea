using Nelvora.Game.GameLoop.Environment;

namespace Modules.SuperBooster;

/// <summary>The player has won it, or lost it again.</summary>
public sealed class SuperBoosterEnabledSignal : Signal<SuperBoosterEnabledSignal.Payload>
{
    public sealed record Payload(bool IsEnabled, string SuperBoosterName);
}

public sealed class SuperBoosterUnlockedSignal : Signal<SuperBoosterUnlockedSignal.Payload>
{
    public sealed record Payload(int MinLevel, string SuperBoosterName);
}

/// <summary>The player hears of it for the first time: with the level that brings it.</summary>
public sealed class SuperBoosterShowLockedStateSignal : Signal<int>;

/// <summary>A level begins with it.</summary>
public sealed class SuperChameleonActivatedSignal : Signal;

public sealed class FeaturePopupImpressionSignal : Signal<FeaturePopupImpressionSignal.Payload>
{
    public sealed record Payload(RequestFrom RequestFrom, string SuperBoosterName);
}

public sealed class FeaturePopupClickSignal : Signal<FeaturePopupClickSignal.Payload>
{
    public sealed record Payload(string ButtonType, string SuperBoosterName);
}

public sealed class FeaturePopupClosedSignal : Signal<FeaturePopupClosedSignal.Payload>
{
    public sealed record Payload(string ButtonType, string SuperBoosterName);
}

public sealed class FeatureActivatedPopupImpressionSignal : Signal<string>;
public sealed class FeatureInfoPopupImpressionSignal : Signal<string>;
public sealed class FeatureInfoPopupClickSignal : Signal<string>;
public sealed class FeatureInfoPopupClosedSignal : Signal<string>;

/// <summary>The game itself has no listener for it.</summary>
public sealed class SuperBoosterBadgeClickedSignal : Signal<string>;

/// <summary>Carries the source of the request, and whether it was an icon or a popup.</summary>
public sealed class SuperBoosterViewShowFailedSignal : Signal<string, string>;
