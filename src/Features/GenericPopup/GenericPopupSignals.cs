namespace Modules.GenericPopup.Runtime.Signals;

public enum Reason
{
    /// <summary>Closed by the end of the event, not by the player.</summary>
    Other = 0,
    User = 1,
}

/// <summary>The popup is about to open.</summary>
public sealed class GenericPopupTriggeredSignal : Signal<GenericPopupViewData>;

public sealed class GenericPopupShownSignal : Signal<GenericPopupShownSignal.Payload>
{
    public sealed record Payload(GenericPopupViewData ViewData, GenericPopupLiveOpData Data);
}

public sealed class GenericPopupIconShownSignal : Signal<GenericPopupIconShownSignal.Payload>
{
    public sealed record Payload(GenericPopupLiveOpData Data, GenericPopupViewData ViewData);
}

/// <summary>Also carries the event's id. The game itself has no listener for it.</summary>
public sealed class GenericPopupIconClickedSignal : Signal<string, GenericPopupLiveOpData, GenericPopupViewData>;

/// <summary>One of the popup's large buttons was pressed. Carries the popup's id.</summary>
public sealed class GenericPopupCtaClickedSignal : Signal<string>;

/// <summary>Carries the popup's id.</summary>
public sealed class GenericPopupCloseByCtaSignal : Signal<string>;

/// <summary>Carries the popup's id.</summary>
public sealed class GenericPopupCloseClickedSignal : Signal<string>;

public sealed class GenericPopupButtonClickedSignal : Signal<GenericPopupButtonClickedSignal.Payload>
{
    public const string Main = "Main_button", Cross = "X_button";

    public sealed record Payload(string ClickedButton, GenericPopupLiveOpData Data, GenericPopupViewData ViewData);
}

/// <summary>Why, and the popup's id.</summary>
public sealed class GenericPopupClosedSignal : Signal<Reason, string>;

public sealed class GenericPopupClosedByUserSignal : Signal<GenericPopupClosedByUserSignal.Payload>
{
    public sealed record Payload(GenericPopupLiveOpData Data, GenericPopupViewData ViewData);
}
