/*
 * Makes sure that a text which fails to parse is logged with its harmless parts but without secret
 * values.
 */
using Nelvora.Core.Files;
using Nelvora.Core.Tests.Foundation;

namespace Nelvora.Core.Tests.Files;

public class JsonSerializerTests
{
    /// <summary>
    /// Covers an escaped quote, an unfinished string and JSON nested in a string. Objects can't
    /// become an int[].
    /// </summary>
    [Theory]
    [InlineData("""{"name":"Ann","inviteToken":"hush\"hush"}""")]
    [InlineData("""{"name":"Ann","eMail" : "hush""")]
    [InlineData("""{"name":"Ann","payload":"{\"password\":\"hush\"}"}""")]
    public void ATextThatCantBeReadIsLoggedWithoutSecrets(string json)
    {
        FakeLogger.Lines.Clear();
        Assert.Null(new JsonSerializer(new FakeLogger()).Deserialize<int[]>(json));
        var line = Assert.Single(FakeLogger.Lines);
        Assert.Contains("Ann", line);
        Assert.DoesNotContain("hush", line);
    }
}
