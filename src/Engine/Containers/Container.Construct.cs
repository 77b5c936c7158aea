/*
 * Creates objects by reflection: the constructor runs first, then the marked methods of the plan.
 * Fill supplies the parameters of each call, from the given arguments where they fit and otherwise
 * through Find, which may come back to Construct for a dependency. The stack _path records this
 * nesting, for finding cycles and for error messages.
 */
namespace Nelvora.Engine.Containers;

public sealed partial class Container
{
    private object Construct(Type type, object[] arguments)
    {
        // If A needs B and B needs A, the second request for A finds it still on the path and
        // stops the endless recursion.
        if (_path.Contains(type))
            throw Failure($"{NameOf(type)} needs itself: use Lazy<T> for one of them");
        _path.Push(type);
        try
        {
            var plan = TypePlan.For(type);
            var made = plan.Constructor.Invoke(Fill(plan.Wants, type, arguments).AsSpan());
            foreach (var method in plan.Methods)
                method.Call.Invoke(made, Fill(method.Wants, type, arguments).AsSpan());
            return made;
        }
        finally
        {
            // Also runs after a failure, or later requests for this type would look like a cycle.
            _path.Pop();
        }
    }

    private object?[] Fill(TypePlan.Want[] wants, Type consumer, object[] arguments)
    {
        if (arguments.Any(argument => argument is null))
            throw Failure($"an argument for {NameOf(consumer)} is null: wrap it in a record");
        var values = new object?[wants.Length];
        // Fresh for each call, so an argument used by the constructor can serve a marked method
        // again.
        var taken = new bool[arguments.Length];
        for (var i = 0; i < wants.Length; i++)
            values[i] = TryTake(wants[i], arguments, taken, out var argument) ? argument : Find(wants[i], consumer);
        return values;
    }

    /// <summary>Each argument is used for the first parameter that it fits.</summary>
    private static bool TryTake(TypePlan.Want want, object[] arguments, bool[] taken, out object? argument)
    {
        // For parameters (string, int) and arguments (3, "a"), the string skips 3 and takes "a",
        // then the int takes 3.
        for (var i = 0; i < arguments.Length; i++)
        {
            if (taken[i] || !want.Type.IsInstanceOfType(arguments[i]))
                continue;
            taken[i] = true;
            argument = arguments[i];
            return true;
        }
        argument = null;
        return false;
    }

    /// <summary>
    /// A stack lists its newest entry first, so it is reversed to read from the outermost type
    /// inwards.
    /// </summary>
    private ContainerException Failure(string message) =>
        new(_path.Count == 0 ? message : $"{message} While creating {string.Join(" > ", _path.Reverse().Select(NameOf))}.");
}
