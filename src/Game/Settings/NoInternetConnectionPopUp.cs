/*
 * Shows a notice about a missing connection, with the text, picture and button title taken from
 * its arguments. The constructor builds the layout once with an empty text and both pictures, and
 * Activate fills it for each showing. The button closes the popup and then runs the action from
 * the arguments, while the exit control just closes it.
 */
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Registry;
using Quillfen.Nelvora.Localization;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.UI.Settings.Scripts;

public enum NoInternetErrorType { Error = 0, Warning = 1 }

public sealed class NoInternetConnectionPopUpScreenArguments(
    Action? onRetryButtonDown, string description, NoInternetErrorType errorType, string buttonTitle)
    : ScreenArguments
{
    /// <summary>
    /// The shorter constructors fill in the rest step by step: this one adds the text, the next the
    /// error picture and a translated button title.
    /// </summary>
    public NoInternetConnectionPopUpScreenArguments(Action? onRetryButtonDown)
        : this(onRetryButtonDown, "There is no internet connection!") { }

    public NoInternetConnectionPopUpScreenArguments(Action? onRetryButtonDown, string description)
        : this(onRetryButtonDown, description, NoInternetErrorType.Error, LocalizationUtil.GetTranslation("TRY_AGAIN", fixForRTL: true)) { }

    public Action? OnRetryButtonDown => onRetryButtonDown;
    public string Description => description;
    public NoInternetErrorType ErrorType => errorType;
    public string ButtonTitle => buttonTitle;
}

/// <summary>Tells that something needs a connection, with a way to try again or to go on.</summary>
[ScreenPlace(IsSystemPopup = true)]
public sealed class NoInternetConnectionPopUp : PopUp
{
    public const string ScreenName = "NoInternetConnectionPopUp";

    private readonly LocalizedText descriptionText, ButtonText = ButtonLabel();
    private readonly Image errorIcon, warningIcon;
    private NoInternetConnectionPopUpScreenArguments? arguments;

    [Template(ScreenName)]
    public NoInternetConnectionPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Notice(
                "No connection",
                OnExitButtonDown,
                [Searching("penguin", x: -110), errorIcon = Beside("cloudOff"), warningIcon = Beside("trophy")],
                descriptionText = Label("", LargeInk, NoticeWords, lines: 3).Top(NoticeTop),
                Button(ButtonText, OnRetryButtonDown).Bottom(NoticeButton)))
            .With(this);

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // The popup needs its own kind of arguments: another type fails at this cast, and null on
        // the next line.
        arguments = (NoInternetConnectionPopUpScreenArguments)screenArguments!;
        descriptionText.SetNonLocalizedText(arguments.Description);
        ButtonText.SetNonLocalizedText(arguments.ButtonTitle);
        // The layout holds both pictures, and the type picks the one that shows.
        errorIcon.SceneObject.Active = arguments.ErrorType == NoInternetErrorType.Error;
        warningIcon.SceneObject.Active = arguments.ErrorType == NoInternetErrorType.Warning;
    }

    public void OnRetryButtonDown()
    {
        // The popup has already been told to close when the action runs. Without an action, the
        // button just closes.
        OnExitButtonDown();
        arguments?.OnRetryButtonDown?.Invoke();
    }

    public void OnExitButtonDown() => Close();
}
