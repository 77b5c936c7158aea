namespace Quillfen.Nelvora.Login;

/// <summary>The player's identifiers, as far as they are known yet.</summary>
public interface IUserInfo
{
    string NelvoId { get; }
    string UserId { get; }
    string UserIdHash { get; }

    /// <summary>Lets the player's browser ask for the end of this account.</summary>
    string DeletionTicket { get; }
    string ClientDeviceId { get; }
    string SystemDeviceId { get; }
    string CountryCode { get; }
    bool IsFirstSessionAfterInstall { get; }
}

public interface IWritableUserInfo
{
    string NelvoId { get; set; }
    string UserId { get; set; }
    string UserIdHash { get; set; }
    string DeletionTicket { get; set; }
    string CountryCode { get; set; }
    string ClientDeviceId { get; set; }
    bool IsFirstSessionAfterInstall { get; set; }
}
