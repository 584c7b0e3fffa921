using System.Reflection.PortableExecutable;
using Mono.Cecil;
using DocumentHandle = System.Reflection.Metadata.DocumentHandle;
using HandleKind = System.Reflection.Metadata.HandleKind;
using Tokens = System.Reflection.Metadata.Ecma335.MetadataTokens;

namespace Wendmoor.Tests;

/// <summary>
/// Finds out from compiled code how the source files of a project depend on each other, and which types and members the project itself never
/// uses. The names of the files come from the compiler's debug information.
/// </summary>
sealed class SourceDependencies
{
    // This id marks the debug information that names the source files of types without code, such as enums.
    static readonly Guid TypeDocuments = new("932E74BC-DBA9-4478-8D46-0F32A7BAB3D3");

    readonly ModuleDefinition module;
    readonly Dictionary<int, string> files = [];

    SourceDependencies(string assembly)
    {
        var path = Path.Combine(AppContext.BaseDirectory, assembly + ".dll");
        module = ModuleDefinition.ReadModule(path);
        using var program = new PEReader(File.OpenRead(path));
        using var provider = program.ReadEmbeddedPortablePdbDebugDirectoryData(program.ReadDebugDirectory()
            .Single(static entry => entry.Type == DebugDirectoryEntryType.EmbeddedPortablePdb));
        var debugInfo = provider.GetMetadataReader();
        string GetPath(DocumentHandle document)
        {
            var name = debugInfo.GetString(debugInfo.GetDocument(document).Name).Replace('\\', '/');
            return name[(name.LastIndexOf("/src/game/", StringComparison.Ordinal) + "/src/game/".Length)..^".cs".Length];
        }
        foreach (var method in debugInfo.MethodDebugInformation)
            if (debugInfo.GetMethodDebugInformation(method).Document is { IsNil: false } document)
                files[Tokens.GetToken(method.ToDefinitionHandle())] = GetPath(document);
        foreach (var handle in debugInfo.CustomDebugInformation)
        {
            var info = debugInfo.GetCustomDebugInformation(handle);
            if (info.Parent.Kind != HandleKind.TypeDefinition || debugInfo.GetGuid(info.Kind) != TypeDocuments) continue;
            var blob = debugInfo.GetBlobReader(info.Value);
            files[Tokens.GetToken(info.Parent)] =
                GetPath(Tokens.DocumentHandle(blob.ReadCompressedInteger()));
        }
    }

    public static SourceDependencies Load(string assembly) => new(assembly);

    /// <summary>
    /// Returns the types that no other type of the project refers to, with their files. Constants leave no trace in the code that uses them, so
    /// types that contain nothing else are left out.
    /// </summary>
    public IEnumerable<(string Type, string File)> FindUnusedTypes()
    {
        var referencedTypes = new HashSet<TypeDefinition>();
        foreach (var type in module.GetTypes())
        {
            var outermostType = GetOutermostType(type);
            var operands = type.Methods.Where(static method => method.HasBody).SelectMany(static method => method.Body.Instructions)
                .Select(static line => line.Operand);
            var usedTypes = type.Fields.Select(static field => field.FieldType)
                .Concat(type.Methods.SelectMany(static method => method.Parameters.Select(static one => one.ParameterType).Append(method.ReturnType)))
                .Append(type.BaseType)
                .Concat(type.Interfaces.Select(static one => one.InterfaceType))
                .Concat(operands.SelectMany(GetNamedTypes))
                .Concat(GetAttributeTypes(type));
            foreach (var usedType in usedTypes) AddUse(outermostType, usedType);
        }
        return module.Types.Where(type => !referencedTypes.Contains(type) && !type.IsEnum && type.Methods.Count > 0 && GetFile(type).Length > 0)
            .Select(type => (type.Name.Split('`')[0], GetFile(type)));

        static TypeDefinition GetOutermostType(TypeDefinition type) => type.DeclaringType is { } outer ? GetOutermostType(outer) : type;

        static IEnumerable<TypeReference> GetNamedTypes(object? operand) => operand switch
        {
            GenericInstanceMethod method => method.GenericArguments.Append(method.DeclaringType),
            MemberReference { DeclaringType: { } type } and not TypeReference => [type],
            TypeReference type => [type],
            _ => [],
        };

        static IEnumerable<TypeReference> GetAttributeTypes(TypeDefinition type) =>
            type.CustomAttributes.Concat(type.Fields.Cast<IMemberDefinition>().Concat(type.Properties).SelectMany(static member => member.CustomAttributes))
                .SelectMany(static one => one.ConstructorArguments.Select(static argument => argument.Value).OfType<TypeReference>().Append(one.AttributeType));

        void AddUse(TypeDefinition user, TypeReference? type)
        {
            if (type is GenericInstanceType { GenericArguments: var arguments })
                foreach (var argument in arguments) AddUse(user, argument);
            if (type?.GetElementType() is TypeDefinition definition && GetOutermostType(definition) is var found && found != user) referencedTypes.Add(found);
        }
    }

    /// <summary>Returns the members of a type that the project never calls, whether on the type itself or on its implementations.</summary>
    public IEnumerable<string> FindUncalledMembers(string typeName)
    {
        var target = module.GetTypes().First(type => type.Name == typeName);
        var implementations = new HashSet<TypeReference> { target };
        foreach (var type in module.GetTypes().Where(type => type.Interfaces.Any(one => one.InterfaceType == target)))
            for (var one = type; one is not null; one = one.BaseType as TypeDefinition) implementations.Add(one);
        var called = module.GetTypes().SelectMany(static type => type.Methods).Where(static method => method.HasBody)
            .SelectMany(static method => method.Body.Instructions).Select(static line => line.Operand).OfType<MethodReference>()
            .Where(method => implementations.Contains(method.DeclaringType)).Select(static method => method.Name).ToHashSet();
        return target.Methods.Select(static method => method.Name).GroupBy(static name => name.StartsWith("get_") || name.StartsWith("set_") ? name[4..] : name)
            .Where(accessors => !accessors.Any(called.Contains)).Select(static member => member.Key);
    }

    public HashSet<(string File, string Used)> FindReferences()
    {
        var references = new HashSet<(string, string)>();
        foreach (var type in module.GetTypes())
        {
            var typeFile = GetFile(type);
            foreach (var usedType in type.Interfaces.Select(static one => one.InterfaceType).Append(type.BaseType)
                .Concat(type.Fields.Select(static field => field.FieldType)))
                AddTypeReference(typeFile, usedType);
            foreach (var method in type.Methods)
            {
                var file = files.GetValueOrDefault(method.MetadataToken.ToInt32(), typeFile);
                AddTypeReference(file, method.ReturnType);
                foreach (var parameter in method.Parameters) AddTypeReference(file, parameter.ParameterType);
                if (!method.HasBody) continue;
                foreach (var local in method.Body.Variables) AddTypeReference(file, local.VariableType);
                foreach (var line in method.Body.Instructions) AddOperand(file, line.Operand);
            }
        }
        return references;

        void AddOperand(string file, object? operand)
        {
            if (operand is MethodReference method)
            {
                if (method.GetElementMethod() is MethodDefinition definition
                    && files.TryGetValue(definition.MetadataToken.ToInt32(), out var usedFile)) AddReference(file, usedFile);
                else AddTypeReference(file, method.DeclaringType);
                if (method is GenericInstanceMethod { GenericArguments: var arguments })
                    foreach (var argument in arguments) AddTypeReference(file, argument);
            }
            else if (operand is FieldReference field) AddTypeReference(file, field.DeclaringType);
            else if (operand is TypeReference type) AddTypeReference(file, type);
        }

        void AddTypeReference(string file, TypeReference? type)
        {
            if (type is GenericInstanceType { GenericArguments: var arguments })
                foreach (var argument in arguments) AddTypeReference(file, argument);
            if (type?.GetElementType() is TypeDefinition definition) AddReference(file, GetFile(definition));
        }

        void AddReference(string file, string usedFile)
        {
            if (file != usedFile && file.Length > 0 && usedFile.Length > 0) references.Add((file, usedFile));
        }
    }

    /// <summary>Returns a source file of the type or, if none is known, of the type that contains it; an empty text if neither is known.</summary>
    string GetFile(TypeDefinition type)
    {
        for (var current = type; current is not null; current = current.DeclaringType)
        {
            if (files.TryGetValue(current.MetadataToken.ToInt32(), out var file)) return file;
            foreach (var method in current.Methods)
                if (files.TryGetValue(method.MetadataToken.ToInt32(), out file)) return file;
        }
        return "";
    }
}
