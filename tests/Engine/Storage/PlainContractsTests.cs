/*
 * Compares PlainContracts, which the shared Plain settings hand to Newtonsoft.Json, with the
 * library's own resolver. The nested types bring many kinds of members together: a field, private
 * and init-only setters, a struct, an enum, a dictionary without a setter and an overridden
 * property.
 */
using Nelvora.Engine.Storage;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace Nelvora.Engine.Tests.Storage;

public class PlainContractsTests
{
    private static readonly JsonSerializerSettings Plain = new() { ContractResolver = new PlainContracts() };

    [Fact]
    public void WritesAndReadsWhatTheLibraryAloneDoes()
    {
        var kept =
            new Kept(7) { Name = "a", Left = 3, Box = new(1, 2), Kind = DayOfWeek.Friday, Next = new(8) { Name = "b" }, Counts = { ["x"] = 1 } };
        var text = JsonConvert.SerializeObject(kept, Plain);
        // The text must be equal to the letter, including the order of the members. Reading it and
        // writing it again then shows whether a member was lost on the way back.
        Assert.Equal(JsonConvert.SerializeObject(kept, new JsonSerializerSettings { ContractResolver = new DefaultContractResolver() }), text);
        Assert.Equal(text, JsonConvert.SerializeObject(JsonConvert.DeserializeObject<Kept>(text, Plain), Plain));
    }

    /// <summary>
    /// In the first case the setter of a nested object throws, in the second the text can't become
    /// a number. Both must arrive as a JsonException that still names the reason.
    /// </summary>
    [Theory]
    [InlineData("""{"Next":{"Name":"refused"}}""", "refused")]
    [InlineData("""{"Left":"many"}""", "many")]
    public void AValueThatAMemberRefusesIsAJsonError(string json, string reason) =>
        Assert.Contains(reason, Assert.ThrowsAny<JsonException>(() => JsonConvert.DeserializeObject<Kept>(json, Plain)).Message);

    /// <summary>Otherwise each start takes longer. Nothing but a private field of the library prevents it.</summary>
    [Fact]
    public void TheLibraryCompilesNoCodeAtAStart()
    {
        var create = new DefaultContractResolver().ResolveContract(typeof(Empty)).DefaultCreator!;
        // A method that is compiled at run time belongs to no type, so DeclaringType is null for
        // it.
        Assert.True(create.Method.DeclaringType != null, "the library was updated: look for its new way to work without compiled code");
    }

    private sealed class Empty;

    private record struct Box(int Width, int Height);

    private abstract class Named
    {
        public virtual string? Name { get; set; }
    }

    private sealed class Kept(int id) : Named
    {
        public int? Left;
        public int Id { get; private set; } = id;
        public Box Box { get; set; }
        public DayOfWeek Kind { get; init; }
        public Kept? Next { get; set; }
        public Dictionary<string, int> Counts { get; } = [];
        public override string? Name { get => base.Name; set => base.Name = value == "refused" ? throw new ArgumentException(value) : value; }
    }
}
