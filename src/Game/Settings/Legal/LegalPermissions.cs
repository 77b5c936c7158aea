using Nelvora.Engine.Scenes;

namespace Modules.LegalPermissions.Scripts.AllowToTrack
{
    /// <summary>Asks new players to agree to the terms, and all others when these have changed. There is nothing to agree to yet.</summary>
    public sealed class LegalPermissionManager : Component
    {
        /// <summary>False when it has to be asked again.</summary>
        public Task<bool> Process() => Task.FromResult(true);
    }

    /// <summary>What tells advertisers who plays. A desktop has no such name.</summary>
    public static class LegalPermissionsUtil
    {
        public static string CachedAdvertisingIdentifier => $"{Guid.Empty}";
        public static bool AdvertisingIdentifierIsDefault => true;

        public static Task<string> RequestAndGetAdvertisingIdentifier() => Task.FromResult(CachedAdvertisingIdentifier);
    }
}

namespace Quillfen.Nelvora.AgeVerification
{
    /// <summary>Whether the device's own account is old enough for the game.</summary>
    public interface IAgeVerificationService
    {
        bool IsAdult { get; }

        /// <summary>False when the player may not go on.</summary>
        Task<bool> CheckVerification();
    }
}

namespace Quillfen.Nelvora.KIdAgeVerification
{
    /// <summary>Asks players of some countries for their age.</summary>
    public interface IKIdAgeVerificationService
    {
        /// <param name="kidAgeStatus">What the backend knows already, as is the address where the player can tell more.</param>
        /// <param name="popup">Is shown while the player is away in the browser, and when he may not go on.</param>
        Task<bool> IsUserApproveToGame(string? kidAgeStatus, string? kidUrl, IKIdAgeVerificationPopup? popup);
    }

    public interface IKIdAgeVerificationPopup;
}
