/*
 * Turns an answer of the backend, fresh or stored, into the state of the player. Login and
 * LoginByLastAnswer both pass it to Apply, which checks it, writes identity, token, country and
 * profile, and then tells the listeners through Announce. The LoginResult asks the caller to
 * delete the user data or carries what came with the login.
 */
namespace Quillfen.Nelvora.Login;

public sealed partial class LoginService
{
    /// <summary>Absent before the first login.</summary>
    public ProfileInformation? ProfileInformation { get; private set; }
    public event Action<ProfileInformation>? ProfileDataReceived;

    /// <summary>Whole or not at all: half an identity would count as a login.</summary>
    private LoginResult Apply(LoginResponse answer)
    {
        // Comes before the check below, because an answer about a deletion may lack token and
        // profile. IsLoggedIn, token and profile stay as they were.
        if (answer.DeletionInProgress)
        {
            SetIdentity(answer);
            return new LoginResult(DeleteUserData: true);
        }
        // Nothing has been written when this throws. An empty token fails like a missing one.
        if (answer is not { ProfileData: { } profile, UserData: { } userData, Token.Length: > 0 })
            throw new InvalidDataException("The answer to the login lacks its profileData, userData or token");
        SetIdentity(answer);
        var isNewToken = headers.UserToken != answer.Token;
        if (isNewToken)
            headers.UserToken = answer.Token;
        user.CountryCode = answer.TwoLetterIsoCountryCode ?? "";
        IsLoggedIn = true;
        ProfileInformation = new ProfileInformation(
            profile.ProfileId, profile.ProfileGroup, profile.ChangeTimestamp, profile.Reason, profile.ChangePurpose);
        // Comes last, so that listeners already find the new state.
        Announce(isNewToken, ProfileInformation, userData);
        return new LoginResult(
            DeleteUserData: false, answer.ForceSoftUpdate, answer.UserId, userData,
            answer.AgeVerification?.Status, answer.AgeVerification?.Url);
    }

    private void SetIdentity(LoginResponse answer)
    {
        user.UserId = answer.UserId ?? "";
        user.UserIdHash = answer.UserIdHash ?? "";
        user.DeletionTicket = answer.DeletionTicket ?? "";
    }

    /// <summary>The player is logged in, even if a listener fails.</summary>
    private void Announce(bool isNewToken, ProfileInformation profile, LoginProgressInfo userData)
    {
        // Each call has its own guard, so one failing signal doesn't hold back the next.
        if (isNewToken)
            logger.Guard(SignalBus.Get<OnAuthenticationTokenChangedSignal>().Invoke);
        logger.Guard(() => ProfileDataReceived?.Invoke(profile));
        logger.Guard(() => SignalBus.Get<OnProcessLoginResponseSignal>().Invoke(userData));
        logger.Guard(() => SignalBus.Get<OnSocialDataUpdatedSignal>().Invoke(userData.SocialUserName, userData.SocialAvatarUrl));
    }
}
