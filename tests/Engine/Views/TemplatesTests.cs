/*
 * Checks that Templates.Scan finds constructors and static methods with a [Template] attribute,
 * and that Create builds a view by its text. Scan must run first.
 */
using System.Reflection;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;

namespace Nelvora.Engine.Tests.Views;

public class TemplatesTests
{
    [Fact]
    public void ConstructorsAndMethodsAreBuiltByTheirAddress()
    {
        Templates.Scan(Assembly.GetExecutingAssembly());

        var wide = Templates.Create("wide card");

        Assert.Equal(2, wide.Get<CardView>()!.Width);
        // The constructor alone would give 1, so the copy has to take over the width that was set
        // after it.
        Assert.Equal(2, wide.Clone().Get<CardView>()!.Width);
        Assert.Equal(1, Templates.Create("card").Get<CardView>()!.Width);
        Assert.Contains("no card", Assert.Throws<KeyNotFoundException>(() => Templates.Create("no card")).Message);
    }

    private sealed class CardView : Component
    {
        public int Width = 1;

        [Template("card")]
        public CardView() => new SceneObject().With(this);

        [Template("wide card")]
        public static CardView Wide() => new() { Width = 2 };
    }
}
