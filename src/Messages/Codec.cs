using System.Reflection;
using Google.FlatBuffers;

namespace Zurazar;

/// <summary>
/// The generated code of one record. The schema compiler gives each table the same methods, but nothing in common by
/// which to call them.
/// </summary>
internal static class Codec<T>
{
    private static readonly Type s_table =
        typeof(T).Assembly.GetType(typeof(T).FullName![..^1]) ?? throw new NotSupportedException($"{typeof(T)} is no message");

    private static readonly MethodInfo s_pack = s_table.GetMethod("Pack", BindingFlags.Public | BindingFlags.Static)!;

    private static readonly MethodInfo s_root = s_table.GetMethod("GetRootAs" + s_table.Name, [typeof(ByteBuffer)])!;

    private static readonly MethodInfo s_unpack = s_table.GetMethod("UnPack", Type.EmptyTypes)!;

    private static readonly FieldInfo s_offset = s_pack.ReturnType.GetField(nameof(Offset<int>.Value))!;

    public static int Pack(FlatBufferBuilder builder, T record) => (int)s_offset.GetValue(Call(s_pack, null, builder, record))!;

    public static T Read(ByteBuffer bytes) => (T)Call(s_unpack, Call(s_root, null, bytes))!;

    private static object Call(MethodInfo method, object? on, params object?[] arguments) =>
        method.Invoke(on, BindingFlags.DoNotWrapExceptions, null, arguments, null)!;
}
