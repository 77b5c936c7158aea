using Modules.LiveEvent.Scripts;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Perks.Runtime;
using Quillfen.Nelvora.PlayerUIPublicInfo.Runtime;

namespace Quillfen.Nelvora.PlayerUIPublicInfo.Runtime
{
    /// <summary>The player as others see them in races and on leaderboards.</summary>
    public sealed record PlayerUIInfoData(string NickName, int IconID, int AvatarFrameIndex, string SocialAvatarUrl);

    /// <summary>The player has chosen a name. Carries the feature that has asked for it.</summary>
    public sealed class OnCredentialsEnteredSignal : Signal<string?>;
}

namespace Quillfen.Nelvora.PlayerUIPublicInfo
{
    /// <summary>The player's name and picture, as others see them.</summary>
    public interface IPlayerUIPublicInfoService
    {
        PlayerUIInfoData PlayerUIInfoData { get; }

        /// <summary>True if the player has chosen a name and a picture.</summary>
        bool CredentialsIsUpdated { get; }

        /// <summary>Asks the player for them, in the lobby's queue. Only one such question waits at a time.</summary>
        void OpenCredentialsPopup(string source, int priority);
    }

    public sealed class PlayerUIPublicInfoService(IActionSequencerService actions, IPerksService perks, IPlayerCredentialsService credentials)
        : IPlayerUIPublicInfoService, IService
    {
        private bool _isCredentialsPopupDisplayed;
        private string? _source;

        public event Action<bool>? OnCredentialsUpdated;

        public PlayerUIInfoData PlayerUIInfoData => new(
            credentials.GetPlayerName(), credentials.GetPlayerIconId(), FrameIndex, credentials.GetSocialAvatarUrlToShow());

        public bool CredentialsIsUpdated => credentials.IsEntered();

        private int FrameIndex =>
            credentials.GetPlayerFrameIndex() is var frame && frame < PlayerFrames.Golden && perks.IsPerkActive(PerkType.GoldenFrameAndName)
                ? PlayerFrames.Golden : frame;

        public Task InitializeAsync()
        {
            credentials.OnCredentialEntered += OnCredentialEntered;
            return Task.CompletedTask;
        }

        public Task DeinitializeAsync()
        {
            credentials.OnCredentialEntered -= OnCredentialEntered;
            return Task.CompletedTask;
        }

        public void OpenCredentialsPopup(string source, int priority)
        {
            if (_isCredentialsPopupDisplayed)
                return;
            _source = source;
            _isCredentialsPopupDisplayed = true;
            var popup = new EnterCredentialsPopUpAction(priority, OnPopupClosed);
            // The player may leave the lobby before its turn comes.
            popup.Cancelled += _ => OnPopupClosed();
            actions.AddAction(SequenceKind.Lobby, popup);
        }

        private void OnPopupClosed()
        {
            _isCredentialsPopupDisplayed = false;
            OnCredentialsUpdated?.Invoke(CredentialsIsUpdated);
        }

        /// <summary>Only the first choice in a run is reported.</summary>
        private void OnCredentialEntered()
        {
            SignalBus.Get<OnCredentialsEnteredSignal>().Invoke(_source);
            credentials.OnCredentialEntered -= OnCredentialEntered;
        }
    }

    [RootInstaller]
    public sealed class PlayerUIPublicInfoInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<PlayerUIPublicInfoService>().AsInterfaces().Single();
    }
}
