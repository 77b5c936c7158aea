using Nelvora.Core.Signals;

namespace Modules.GenericPopup.Runtime.Signals;

/// <summary>A link was opened.</summary>
public sealed class GenericPopupOpenUrlSignal : Signal<GenericPopupOpenUrlSignal.Payload>
{
    public sealed record Payload(string Url);
}
