/*
 * Downloads an event's assets and reports the outcome as a result rather than an exception, except
 * for cancellation, which passes through to the caller. The base handler awaits the required
 * assets. The derived one runs that same download first and, if it succeeds, starts the optional
 * assets in the background, so its result speaks only for the required ones.
 */
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Quillfen.Nelvora.LiveOps.Runtime;

/// <summary>Brings the pictures of an event to the device.</summary>
public interface ILiveOpAssetDownloadHandler
{
    Task<DownloadOperationResult> Download();
}

/// <summary>Loads all assets at once. One that fails makes the whole a failure.</summary>
public class RequiredAssetDownloadHandler(string id, IAssetManager assetManager, IReadOnlyList<IAsset>? requiredAssets, ILogger logger)
    : ILiveOpAssetDownloadHandler
{
    protected const string Tag = "live-ops";

    private static readonly LogOptions Options = new(nameof(RequiredAssetDownloadHandler), LogEnabled: true, "AssetManagement");

    protected string Id => id;
    protected ILogger Logger => logger;

    public virtual async Task<DownloadOperationResult> Download()
    {
        try
        {
            return await DownloadAssets(requiredAssets);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            logger.Error(
                $"{GetType().Name} couldn't be initialized due to an exception downloading required assets.\nEventId: {id}, Assets: {this}\nException: {error}",
                Tag);
            // Exception stays null because the error has just been logged; ScheduledLiveOp logs a
            // failed result only if it carries an exception, so this avoids a second report.
            return new DownloadOperationResult(IsSuccess: false, Exception: null);
        }
    }

    /// <summary>
    /// Used by the log messages that print the handler as the list of assets.
    /// </summary>
    public override string? ToString() => requiredAssets == null ? null : string.Join(',', requiredAssets);

    protected async Task<DownloadOperationResult> DownloadAssets(IReadOnlyList<IAsset>? assets)
    {
        // All downloads are started before any is awaited. A null list counts as empty, and with
        // no results TrueForAll returns true, so an event without assets succeeds.
        var results = await Task.WhenAll((assets ?? []).Select(asset => assetManager.DownloadDependencies(asset, Options)).ToList());
        // A result may fail without an exception, so success and errors are gathered separately:
        // of three results, two failed and one of those with an exception, the outcome is a
        // failure whose AggregateException holds one error.
        var errors = results.Select(static result => result.Exception).OfType<Exception>().ToList();
        return new DownloadOperationResult(
            Array.TrueForAll(results, static result => result.IsSuccess), errors.Count > 0 ? new AggregateException(errors) : null);
    }
}

/// <summary>Optional assets are loaded afterwards, and nothing waits for them.</summary>
public sealed class RequiredAndOptionalAssetDownloadHandler(
    string id, IAssetManager assetManager, IReadOnlyList<IAsset>? requiredAssets, IReadOnlyList<IAsset>? optionalAssets, ILogger logger)
    : RequiredAssetDownloadHandler(id, assetManager, requiredAssets, logger)
{
    public override async Task<DownloadOperationResult> Download()
    {
        var result = await base.Download();
        if (result.IsSuccess)
            DownloadOptional().Forget();
        return result;
    }

    private async Task DownloadOptional()
    {
        try
        {
            await DownloadAssets(optionalAssets);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Logger.Error(
                $"Couldn't downloading optional assets.\nEventId: {Id}, Assets: {string.Join(',', optionalAssets ?? [])}\nException: {error}",
                Tag);
        }
    }
}
