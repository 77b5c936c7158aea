namespace Nelvora.Game.Screens;

/// <summary>Asks for a short warning above everything.</summary>
public sealed class WarningSignal : Signal<WarnMessage>;

public sealed class WarnMessage(string translationKey)
{
    public string translationKey { get; set; } = translationKey;
}
