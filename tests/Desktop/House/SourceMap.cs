/*
 * Links compiled code back to its source. The constructor reads each assembly together with its
 * .pdb file and fills two dictionaries, which the public members only query. Read(Assembly) finds
 * the file of each type and method, Read(MethodBase) goes through a method's signature, attributes
 * and code, and the Add overloads break down what they are given to plain members and count them
 * per file. File names are stored with forward slashes, which IsSpare relies on.
 */
using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Runtime.CompilerServices;

namespace Nelvora.Desktop.Tests.House;

/// <summary>
/// As a record it compares by value, so the same member in the same file is one key in _namings.
/// </summary>
internal sealed record Naming(string File, MemberInfo Named);

/// <summary>Knows the source file of each type and method, and which members that file uses.</summary>
internal sealed class SourceMap
{
    /// <summary>
    /// Marks the debug records whose value begins with the number of a document. FileOf(Type) looks
    /// for them.
    /// </summary>
    private static readonly Guid TypeDocuments = new("932E74BC-DBA9-4478-8D46-0F32A7BAB3D3");
    private const BindingFlags Declared =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Holds types, methods and constructors. The property Methods leaves the constructors out,
    /// since they are no MethodInfo.
    /// </summary>
    private readonly Dictionary<MemberInfo, string> _files = [];
    private readonly Dictionary<Naming, int> _namings = [];

    public SourceMap(IEnumerable<Assembly> assemblies)
    {
        foreach (var assembly in assemblies)
        {
            // The assembly needs a portable .pdb file beside it, or this throws.
            using var symbols = MetadataReaderProvider.FromPortablePdbStream(File.OpenRead(Path.ChangeExtension(assembly.Location, ".pdb")));
            Read(assembly, symbols.GetMetadataReader());
        }
    }

    public IReadOnlyCollection<Naming> Namings => _namings.Keys;
    public IEnumerable<Type> Types => _files.Keys.OfType<Type>();
    public IEnumerable<MethodInfo> Methods => _files.Keys.OfType<MethodInfo>();

    /// <summary>In how many places the file uses the member.</summary>
    public int PlacesOf(Naming naming) => _namings[naming];

    /// <summary>A partial class belongs to its first file that isn't in a Spare folder.</summary>
    public string? FileOf(MemberInfo? member) => member == null ? null : _files.GetValueOrDefault(member);

    public static bool IsSpare(string? file) => file?.Contains("/Spare/") == true;

    private void Read(Assembly assembly, MetadataReader symbols)
    {
        foreach (var type in assembly.GetTypes())
        {
            // The type's file is the first answer of three: its own debug record, a file of its
            // methods, or the file of the type around it. MinBy puts false before true, so a Spare
            // file is only taken if the methods have no other. The last step needs the outer type
            // to be in _files already.
            var methods = type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared))
                .Select(method => (Method: method, File: FileOf(method, symbols))).ToList();
            // There is no information for nested types without code.
            var file = FileOf(type, symbols)
                ?? methods.Select(method => method.File).Where(found => found != null).MinBy(IsSpare)
                ?? FileOf(type.DeclaringType);
            // Without a file, the type and its methods are left out, and FileOf returns null for
            // them.
            if (file == null)
                continue;
            _files[type] = file;
            Add(file, type.BaseType);
            Add(file, type.GetInterfaces());
            Add(file, type.GetCustomAttributesData());
            // The fields that the compiler generates depend on whether it is a debug build.
            foreach (var field in type.IsDefined(typeof(CompilerGeneratedAttribute)) ? [] : type.GetFields(Declared))
            {
                Add(file, field.FieldType);
                Add(file, field.GetCustomAttributesData());
            }
            foreach (var (method, own) in methods)
            {
                // Methods of a partial class count for the file they stand in. Those without code,
                // such as abstract ones, get the file of the type.
                _files[method] = own ?? file;
                Read(method, own ?? file);
            }
        }
    }

    private void Read(MethodBase method, string file)
    {
        Add(file, method.GetParameters().Select(parameter => parameter.ParameterType));
        Add(file, (method as MethodInfo)?.ReturnType);
        Add(file, method.GetCustomAttributesData());
        if (method.GetMethodBody() is not { } body)
            return;
        // The types that a method catches stand beside its code, not in it, so NamedIn doesn't
        // find them. A finally block has no such type.
        Add(
            file,
            body.ExceptionHandlingClauses.Where(clause => clause.Flags == ExceptionHandlingClauseOptions.Clause).Select(clause => clause.CatchType));
        foreach (var named in CompiledCode.NamedIn(method))
            Add(file, named);
    }

    private void Add(string file, IEnumerable<CustomAttributeData> attributes)
    {
        foreach (var attribute in attributes)
        {
            Add(file, attribute.AttributeType);
            // A typeof among the constructor's arguments counts as a use of that type.
            Add(file, attribute.ConstructorArguments.Select(argument => argument.Value).OfType<Type>());
        }
    }

    private void Add(string file, IEnumerable<Type?> types)
    {
        foreach (var type in types)
            Add(file, type);
    }

    private void Add(string file, MemberInfo? named)
    {
        // Callers may pass null, such as the base type of an interface. A type parameter like T
        // belongs to no file, and what is put in for it is counted where that happens.
        if (named is null or Type { IsGenericParameter: true })
            return;
        if (named is not Type type)
        {
            // A call of SignalBus.Get<Bought>() counts Get<Bought>, SignalBus and Bought. The
            // method keeps its type arguments, so Get with another signal is an entry of its own.
            Count(new Naming(file, named));
            Add(file, named.DeclaringType);
            if (named is MethodInfo { IsGenericMethod: true } method)
                Add(file, method.GetGenericArguments());
        }
        else if (type.HasElementType)
        {
            // Arrays, references and pointers count as what they hold: Bought[] gives Bought.
            Add(file, type.GetElementType());
        }
        else
        {
            // List<Bought> counts Bought and List<>, so uses with different arguments add up under
            // one type.
            Add(file, type.GetGenericArguments());
            Count(new Naming(file, type.IsGenericType ? type.GetGenericTypeDefinition() : type));
        }
    }

    private void Count(Naming naming) => _namings[naming] = _namings.GetValueOrDefault(naming) + 1;

    private static string? FileOf(MethodBase method, MetadataReader symbols)
    {
        var information = symbols.GetMethodDebugInformation((MethodDefinitionHandle)MetadataTokens.EntityHandle(method.MetadataToken));
        var document = information.Document;
        // A method whose code comes from several files has no single document, for example a
        // constructor with field initializers from two parts of a class. The file of its first
        // sequence point is taken.
        if (document.IsNil && !information.SequencePointsBlob.IsNil)
            document = information.GetSequencePoints().First().Document;
        if (!document.IsNil)
            return NameOf(document, symbols);
        // The code of async methods and iterators is in a generated class.
        var steps = method.GetCustomAttribute<StateMachineAttribute>()?.StateMachineType.GetMethod("MoveNext", Declared);
        // MoveNext holds the real steps and so has a document. Null tells the caller to fall back
        // on the file of the type.
        return steps == null ? null : FileOf(steps, symbols);
    }

    /// <summary>Types without code, such as interfaces, are listed separately.</summary>
    private static string? FileOf(Type type, MetadataReader symbols)
    {
        foreach (var handle in symbols.GetCustomDebugInformation(MetadataTokens.EntityHandle(type.MetadataToken)))
        {
            var information = symbols.GetCustomDebugInformation(handle);
            // Only the first number is read, so a type that is listed with several files gets the
            // first of them.
            if (symbols.GetGuid(information.Kind) == TypeDocuments)
                return NameOf(MetadataTokens.DocumentHandle(symbols.GetBlobReader(information.Value).ReadCompressedInteger()), symbols);
        }
        return null;
    }

    /// <summary>
    /// The path is the one from the machine that built the assembly, so it may have backslashes.
    /// </summary>
    private static string NameOf(DocumentHandle document, MetadataReader symbols) =>
        symbols.GetString(symbols.GetDocument(document).Name).Replace('\\', '/');
}
