using Nelvora.Core.Signals;

namespace Modules.GenericPopup.Runtime.Signals;

/// <summary>A link was opened, which popups of the backend may have.</summary>
public sealed class GenericPopupOpenUrlSignal : Signal<GenericPopupOpenUrlSignal.Payload>
{
    public sealed record Payload(string Url);
}
