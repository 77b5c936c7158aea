namespace Quillfen.Nelvora.SocialProfile.Runtime.Signals;

/// <summary>The player's profile has changed: by the player ("user") or by the social account ("auto").</summary>
public sealed record SocialProfileUpdatePayload(string Name, string AvatarId, string Source, string Type);

public sealed class SocialProfileUpdateSignal : Signal<SocialProfileUpdatePayload>;

/// <summary>The social account has given the player a first name and picture. The game itself has no listener for it.</summary>
public sealed class SocialProfileCreatedSignal : Signal;

/// <summary>What the profile popup offers: to sign in ("Social"), the social picture ("ImageUrl") or neither ("None").</summary>
public sealed record EditProfilePopupPayload(string Reason, bool IsConnected);

public sealed class EditProfilePopupSignal : Signal<EditProfilePopupPayload>;
