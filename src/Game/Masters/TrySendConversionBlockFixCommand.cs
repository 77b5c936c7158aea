using Nelvora.Engine.Hosting;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Network;

namespace Nelvora.Game.Masters;

/// <summary>A block of the masters' levels.</summary>
public sealed record NelvoMasterBlock(string uniqueId, int levelCount);

public sealed record ClearCorruptedNelvoMasterDataHttpResponse(bool IsSuccessful, ErrorType ErrorType, string ErrorInfo);

/// <summary>The blocks in which the player goes through the masters' levels.</summary>
public interface INelvoMasterBlocks
{
    /// <summary>Kept with the player; whoever sets it saves it.</summary>
    bool IsConversionBlockFixed { get; set; }
    IReadOnlyList<NelvoMasterBlock> GetAllBlocks();

    /// <summary>Asks the backend to forget what an older version has sent wrongly.</summary>
    Task<ClearCorruptedNelvoMasterDataHttpResponse> ClearCorruptedNelvoMasterDataAsync();
}

/// <summary>After a login: players whose first block was mended on the device get it mended at the backend too.</summary>
public sealed class TrySendConversionBlockFixCommand(INelvoMasterBlocks masters, OutsideServices outside)
{
    private const string ConversionBlock = "CON";

    public void Execute() => Run().Forget();

    private async Task Run()
    {
        if (!masters.IsConversionBlockFixed)
            return;
        var levels = masters.GetAllBlocks().FirstOrDefault(static block => block.uniqueId == ConversionBlock)?.levelCount ?? 0;
        outside.Call("analytics", "conversion_block_level_fix", new { conversion_level_count = levels });
        if (await masters.ClearCorruptedNelvoMasterDataAsync() is { IsSuccessful: false, ErrorType: ErrorType.AlreadyEnrolled })
            masters.IsConversionBlockFixed = false;
    }
}
