/*
 * Runs the profile popup from opening to saving. Activate fills the controls from the stored
 * profile and listens for the end of a sign-in, which fills them again if it succeeded. The save
 * button checks the name, stores it with the picture, closes the popup and runs the caller's
 * callback; closing without saving runs another callback instead.
 */
using FeatureToggles.Runtime;
using Modules.LiveEvent.Scripts;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Common.Common.Service;
using Quillfen.Nelvora.Login;
using UI.PopUpNs;

namespace Modules.DavereVuvuvevido.Tournament.Scripts.UI;

/// <summary>Here the player chooses a name and a picture.</summary>
public sealed partial class EnterCredentialsPopUp : PopUp
{
    public const string ScreenName = "EnterCredentialsPopUp";

    private EnterCredentialsPopUpArguments? _arguments;
    private IPlayerCredentialsService _credentials = null!;

    /// <summary>
    /// Hands the services on to both controls, which can't be filled without them, so it has to run
    /// before Activate.
    /// </summary>
    [Inject]
    public void Construct(
        IPlayerCredentialsService credentials, IPlayerIconService icons, IAuthService auth, IConfigDefaultsService toggles,
        IProfanityWordsProvider forbiddenNames)
    {
        _credentials = credentials;
        playerIdDisplayer.Construct(credentials, forbiddenNames);
        credentialsIconSelectionPanel.Construct(credentials, icons, auth, toggles);
    }

    public override string GetName() => ScreenName;

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        // Null is allowed, so each later use of the arguments checks for it. Arguments of another
        // type would throw here.
        _arguments = (EnterCredentialsPopUpArguments?)screenArguments;
        ShowCredentials();
        ListenWhileOpen<AuthButtonCompletedSignal>(OnSignedIn);
    }

    public void OnCloseButtonDown()
    {
        Close();
        _arguments?.onClosedAction?.Invoke();
    }

    public void OnClaimButtonDown()
    {
        // The checks run in this order and only the first failure is reported. The popup then
        // stays open with the player's input.
        if (!playerIdDisplayer.IsValidUsername())
            Warn("ENTER_CREDENTIALS_NOT_VALID_NAME");
        else if (!playerIdDisplayer.IsNamePassedProfanity())
            Warn("profanity_name_profile");
        else
            Save(playerIdDisplayer.SelectedName, credentialsIconSelectionPanel.SelectedIconId);
    }

    private static void Warn(string key) => SignalBus.Get<WarningSignal>().Invoke(new WarnMessage(key));

    private void Save(string name, int iconId)
    {
        // Stored before the callback runs, so that the callback finds the new name and picture.
        _credentials.UpdateCredentials(name, iconId);
        // Sent only for a player who had a name before. The social id is replaced by the icon id
        // that the service gives after the update.
        if (_arguments?.isInitializedCredentials == true)
            LiveEventStatSender.SendOnIconEditedStat(
                iconId == PlayerCredentialsService.SocialImageId ? _credentials.GetPlayerIconId() : iconId);
        Close();
        _arguments?.onCompleteAction?.Invoke();
    }

    private void ShowCredentials()
    {
        // Has to come before FitHeight, which measures the button and the view that Initialize
        // sets up.
        credentialsIconSelectionPanel.Initialize();
        playerIdDisplayer.Activate();
        FitHeight();
    }

    /// <summary>The account may have brought a name and a picture. If not, the player's choices so far stay.</summary>
    private void OnSignedIn(AuthProviders provider, bool isSuccess)
    {
        // ShowCredentials overwrites both controls with stored values, so after a failure only the
        // button is reset.
        if (isSuccess)
            ShowCredentials();
        else
            credentialsIconSelectionPanel.SetIdle();
    }
}
