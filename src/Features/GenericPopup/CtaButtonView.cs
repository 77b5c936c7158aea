using Modules.GenericPopup.Runtime.Signals;

namespace Modules.GenericPopup.Runtime.Strategy;

/// <summary>The action of a popup's large button. The numbers come from the backend.</summary>
public enum CtaButtonFunctionKind
{
    Close = 0,
}

public interface ICtaButtonStrategy
{
    void OnClick(string viewId);
}

/// <summary>First it is reported, then the popup hears of it and closes itself.</summary>
public sealed class CloseCtaButtonStrategy : ICtaButtonStrategy
{
    public void OnClick(string viewId)
    {
        SignalBus.Get<GenericPopupCtaClickedSignal>().Invoke(viewId);
        SignalBus.Get<GenericPopupCloseByCtaSignal>().Invoke(viewId);
    }
}

public static class CtaStrategyProvider
{
    public static ICtaButtonStrategy GetStrategy(CtaButtonFunctionKind functionKind) => functionKind switch
    {
        CtaButtonFunctionKind.Close => new CloseCtaButtonStrategy(),
    };
}

/// <summary>Makes a button of a popup one of its large ones.</summary>
public sealed class CtaButtonView(Button buttonController, CtaButtonFunctionKind functionKind = CtaButtonFunctionKind.Close) : Component
{
    private ICtaButtonStrategy? _ctaButtonStrategy;
    private string _viewID = "";

    public void Activate(string viewId)
    {
        _viewID = viewId;
        _ctaButtonStrategy = CtaStrategyProvider.GetStrategy(functionKind);
        buttonController.Clicked += OnClick;
    }

    public void Deactivate() => buttonController.Clicked -= OnClick;

    private void OnClick() => _ctaButtonStrategy?.OnClick(_viewID);
}
