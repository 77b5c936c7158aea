namespace Quillfen.Nelvora.Login;

/// <summary>How an attempt to sign in or out has ended, and where it had begun.</summary>
public sealed record AuthReportArgs(string location, string provider, string action, bool isSuccess);

public sealed class AuthLoginActionSignal : Signal<AuthReportArgs>;
public sealed class AuthLogoutActionSignal : Signal<AuthReportArgs>;

/// <summary>The player wants to sign in. Carries the place of the button.</summary>
public sealed class AuthButtonLoginSignal : Signal<AuthProviders, string>;
public sealed class AuthButtonLogoutSignal : Signal<AuthProviders, string>;

/// <summary>Tells whether it has succeeded. Not sent when the game restarts for another player.</summary>
public sealed class AuthButtonCompletedSignal : Signal<AuthProviders, bool>;
