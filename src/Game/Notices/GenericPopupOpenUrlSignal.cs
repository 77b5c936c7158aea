namespace Modules.GenericPopup.Runtime.Signals;

/// <summary>A popup's button has opened a link. The game never sends it.</summary>
public sealed class GenericPopupOpenUrlSignal : Signal<GenericPopupOpenUrlSignal.Payload>
{
    public sealed record Payload(string Url);
}
