/*
 * Reports a corrected first journey after a login and asks the backend to clear its damaged data,
 * provided that the saved flag is set. Execute starts Run without waiting for it, so the login
 * isn't held up by the network, and Run has to log its failures itself because no caller sees
 * them.
 */
using Core.Signal;
using Nelvora.Features.Masters.Journeys;
using Nelvora.Features.Masters.Reports;
using Quillfen.Nelvora.Network;

namespace Nelvora.Features.Masters.Boards;

/// <summary>Runs after a login. If a player's first journey was corrected on the device, it is corrected in the backend, too.</summary>
public sealed class TrySendConversionBlockFixCommand(
    NelvoMasterService journeys, Lazy<NelvoMasterSocialService> social, MastersReporter reports, ILogger logger)
    : GameService
{
    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(Execute);
        return Task.CompletedTask;
    }

    public void Execute()
    {
        if (journeys.Repository.Model.isConversionBlockFixed)
            Run().Forget();
    }

    private async Task Run()
    {
        // Sent before the request, so it goes out even if the backend can't be reached. If the
        // journey isn't found, the level count is 0.
        reports.SendConversionBlockLevelFixEvent(
            journeys.GetAllBlocks().Find(static block => block.uniqueId == NelvoMasterService.Conversion)?.levelCount ?? 0);
        try
        {
            if (await social.Value.ClearCorruptedNelvoMasterDataAsync() is not { IsSuccessful: false, ErrorType: ErrorType.AlreadyEnrolled })
                return;
            journeys.Repository.Model.isConversionBlockFixed = false;
            journeys.Repository.Save();
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Exception(error);
        }
    }
}
