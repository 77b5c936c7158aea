namespace Quillfen.Nelvora.Login;

/// <summary>Somebody has signed in.</summary>
public sealed class SocialLoggedInSuccessfullySignal : Signal;
