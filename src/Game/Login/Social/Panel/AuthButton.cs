/*
 * Builds a sign-in or sign-out button for one provider and turns its clicks into signals that
 * carry the provider and Source. Two scenarios made in the constructor switch between the words
 * and the turning circle. A click on sign-in starts the circle, but nothing here stops it: the
 * owner calls SetIdle when the attempt has ended.
 */
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Moving;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Login;

/// <summary>Signs in or out at one provider; while the answer is awaited its words give way to a circle.</summary>
public sealed class AuthButton : Component
{
    public const float Height = 140;
    private const float Width = 760;

    private readonly AuthProviders provider;
    private readonly ScenarioBase _idleScenario, _loadingScenario;

    private AuthButton(AuthProviders provider, string text, bool signsIn)
    {
        this.provider = provider;
        var button = (signsIn
            ? ServiceButton(LookOf(provider), text, OnLoginClick, Width, Height)
            : Button(text, OnLogoutClick, Grey, Width, Height)).SceneObject;
        // Relies on the button's first child being its text, which the scenarios show and hide.
        var words = button.Child(0);
        var circle = Icon("wheel", 90).At(0, 6);
        var turning = circle.SceneObject.Add(new LoadingCircle(circle.Transform));
        button.Add(circle.SceneObject.Off()).With(this);
        _idleScenario = [Call(turning.Deactivate), Show(words)];
        _loadingScenario = [Hide(words), Call(turning.Activate)];
    }

    public string Source { get; set; } = "";

    public static AuthButton ForLogin(AuthProviders provider, string text) => new(provider, text, signsIn: true);
    public static AuthButton ForLogout(AuthProviders provider, string text) => new(provider, text, signsIn: false);

    public void OnLoginClick()
    {
        // Comes before the signal: if a listener answers within Invoke, its SetIdle must be the
        // last call, or the circle would go on turning.
        SetLoading();
        SignalBus.Get<AuthButtonLoginSignal>().Invoke(provider, Source);
    }

    public void OnLogoutClick() => SignalBus.Get<AuthButtonLogoutSignal>().Invoke(provider, Source);

    public void SetLoading() => _loadingScenario.ExecuteSafe();
    public void SetIdle() => _idleScenario.ExecuteSafe();

    /// <summary>
    /// Needed only for sign-in buttons, as sign-out ones are grey; a provider without a case here
    /// makes the constructor throw.
    /// </summary>
    private static ServiceLook LookOf(AuthProviders provider) => provider switch
    {
        AuthProviders.GooglePlay => ServiceLook.Google,
        AuthProviders.Facebook => ServiceLook.Facebook,
        AuthProviders.Apple => ServiceLook.Apple,
    };
}
