using Mono.Cecil;
using Mono.Cecil.Cil;

namespace Wendmoor.Tests;

/// <summary>
/// Finds the places in compiled code that raise an event directly. At such a place, an exception in one listener would prevent later ones from
/// being called, and would also interrupt the caller.
/// </summary>
static class DirectEventCalls
{
    /// <summary>
    /// Returns each method that raises an event directly, with the name of the event. Callbacks that are only assigned with "=" don't count as
    /// events.
    /// </summary>
    public static IEnumerable<string> FindIn(params string[] assemblies)
    {
        MethodDefinition[] methods =
        [
            .. assemblies.Select(static assembly => ModuleDefinition.ReadModule(Path.Combine(AppContext.BaseDirectory, assembly + ".dll")))
                .SelectMany(static module => module.GetTypes()).SelectMany(static type => type.Methods).Where(static method => method.HasBody),
        ];
        var events = methods.SelectMany(FindEvents).ToHashSet();
        return methods.SelectMany(method =>
            FindInvokedDelegates(method.Body).Where(events.Contains).Select(eventName => $"{method.DeclaringType.FullName}.{method.Name}: {eventName}")).Distinct()
            .Order(StringComparer.Ordinal);
    }

    /// <summary>
    /// Returns the events to which a method adds listeners. In compiled code, "+=" combines two delegates and stores the result in a field or
    /// property, which is the event.
    /// </summary>
    static IEnumerable<string> FindEvents(MethodDefinition method) => method.Body.Instructions
        .Where(static instruction => instruction.Operand is MethodReference { Name: "Combine", DeclaringType.Name: nameof(Delegate) })
        .Select(static instruction =>
        {
            for (var next = instruction.Next; next is not null; next = next.Next)
                if (next.OpCode.Code is Code.Stfld or Code.Stsfld or Code.Ldflda or Code.Ldsflda
                    || next.Operand is MethodReference { Name: ['s', 'e', 't', '_', ..] })
                    return GetName((MemberReference)next.Operand);
            return "";
        });

    /// <summary>Returns the full name of a field or property. For an accessor or a backing field, this is the name of the property.</summary>
    static string GetName(MemberReference member)
    {
        var name = member.Name;
        if (name.StartsWith('<')) name = name[1..name.IndexOf('>')];
        else if (member is MethodReference) name = name[4..];
        return $"{member.DeclaringType.GetElementType().FullName}.{name}";
    }

    /// <summary>
    /// Returns the fields and properties whose delegates a method calls directly. Compiled code takes these delegates from the stack, so the
    /// stack is simulated here.
    /// </summary>
    static IEnumerable<string> FindInvokedDelegates(MethodBody body)
    {
        var stack = new List<string?>();
        var incomingStacks = new Dictionary<Instruction, List<string?>>();
        var locals = new string?[body.Variables.Count];
        foreach (var handler in body.ExceptionHandlers)
        {
            incomingStacks[handler.HandlerStart] = handler.HandlerType is ExceptionHandlerType.Catch or ExceptionHandlerType.Filter ? [null] : [];
            if (handler.FilterStart is not null) incomingStacks[handler.FilterStart] = [null];
        }
        foreach (var instruction in body.Instructions)
        {
            if (incomingStacks.TryGetValue(instruction, out var incomingStack)) stack = [.. incomingStack];
            var operand = instruction.Operand;
            var poppedCount = CountPopped(instruction, body, stack.Count);
            var topName = stack.Count > 0 ? stack[^1] : null;
            if (operand is MethodReference { Name: "Invoke" } && stack.Count >= poppedCount && poppedCount > 0 && stack[^poppedCount] is { } invokedDelegate) yield return invokedDelegate;
            stack.RemoveRange(Math.Max(0, stack.Count - poppedCount), Math.Min(poppedCount, stack.Count));
            var pushedName = instruction.OpCode.Code switch
            {
                Code.Ldfld or Code.Ldsfld => GetName((MemberReference)operand),
                Code.Call or Code.Callvirt when operand is MethodReference { Name: ['g', 'e', 't', '_', ..], HasParameters: false } getter => GetName(getter),
                Code.Dup or Code.Castclass => topName,
                _ when GetLocalIndex(instruction) is { } local && instruction.OpCode.StackBehaviourPush != StackBehaviour.Push0 => locals[local],
                _ => null,
            };
            if (GetLocalIndex(instruction) is { } storedIndex && instruction.OpCode.StackBehaviourPush == StackBehaviour.Push0) locals[storedIndex] = topName;
            for (var i = CountPushed(instruction); i > 0; i--) stack.Add(pushedName);
            foreach (var target in operand switch { Instruction one => [one], Instruction[] many => many, _ => Array.Empty<Instruction>() })
                if (instruction.OpCode.Code is Code.Leave or Code.Leave_S) incomingStacks[target] = [];
                else incomingStacks.TryAdd(target, [.. stack]);
        }
    }

    static int? GetLocalIndex(Instruction instruction) => instruction.OpCode.Code switch
    {
        >= Code.Ldloc_0 and <= Code.Ldloc_3 and var code => code - Code.Ldloc_0,
        >= Code.Stloc_0 and <= Code.Stloc_3 and var code => code - Code.Stloc_0,
        Code.Ldloc or Code.Ldloc_S or Code.Stloc or Code.Stloc_S => ((VariableDefinition)instruction.Operand).Index,
        _ => null,
    };

    static int CountPopped(Instruction instruction, MethodBody body, int stackSize) => instruction.OpCode.StackBehaviourPop switch
    {
        StackBehaviour.Pop0 => 0,
        StackBehaviour.Pop1 or StackBehaviour.Popi or StackBehaviour.Popref => 1,
        StackBehaviour.Popi_popi_popi or StackBehaviour.Popref_popi_popi or StackBehaviour.Popref_popi_popi8 or StackBehaviour.Popref_popi_popr4
            or StackBehaviour.Popref_popi_popr8 or StackBehaviour.Popref_popi_popref => 3,
        StackBehaviour.PopAll => stackSize,
        StackBehaviour.Varpop when instruction.Operand is IMethodSignature calledMethod =>
            calledMethod.Parameters.Count + (calledMethod.HasThis && instruction.OpCode.Code != Code.Newobj ? 1 : 0),
        StackBehaviour.Varpop => body.Method.ReturnType.MetadataType == MetadataType.Void ? 0 : 1,
        _ => 2,
    };

    static int CountPushed(Instruction instruction) => instruction.OpCode.StackBehaviourPush switch
    {
        StackBehaviour.Push0 => 0,
        StackBehaviour.Push1_push1 => 2,
        StackBehaviour.Varpush => ((IMethodSignature)instruction.Operand).ReturnType.MetadataType == MetadataType.Void ? 0 : 1,
        _ => 1,
    };
}
