using System.Collections;
using System.Reflection;

namespace Wendmoor.Backend;

/// <summary>Copies a row of the tables, including its lists and maps. The game can then change the row without changing the copy.</summary>
static class Snapshot
{
    static readonly MethodInfo CloneMethod = typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!;

    public static T Of<T>(T item) where T : class
    {
        var copy = (T)CloneMethod.Invoke(item, null)!;
        foreach (var field in Collections<T>.Fields)
            if (field.GetValue(copy) is { } collection) field.SetValue(copy, Activator.CreateInstance(field.FieldType, collection));
        return copy;
    }

    static class Collections<T>
    {
        public static readonly FieldInfo[] Fields = [.. typeof(T).GetFields(BindingFlags.Instance | BindingFlags.Public)
            .Where(field => field.FieldType != typeof(string) && typeof(IEnumerable).IsAssignableFrom(field.FieldType))];
    }
}
