/*
 * Fills the start-up sequence with its commands: user info first, then metrics and analytics, and
 * the terms and conditions last. A new command needs the right place, since the calls to Add are
 * made in this order.
 */
using Nelvora.Core.StartUp;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.StartUp.Commands;

namespace Nelvora.Game.StartUp;

public sealed class StartUpCommandSequence(Container diContainer) : StartUpCommandSequenceBase(diContainer)
{
    protected override void AddCommands()
    {
        Add<InitializeUserInfoCommand>();
        Add<InitializeMetricsTrackerCommand>();
        Add<InitializeQuillfenAnalyticsCommand>();
        Add<RemoteLocalizationServiceInitializeCommand>();
        Add<InitializeNotifyRewardSystemCommand>();
        Add<InitializePlayerCredentialsServiceCommand>();
        Add<InitializeLobbyAnimationConfigService>();
        Add<InitializeTermsAndConditionsServiceCommand>();
    }
}
