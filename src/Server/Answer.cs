using System.IO.Compression;
using System.Text;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Velmor.Server;

/// <summary>What goes back to a client.</summary>
public sealed record Answer(int Status, byte[] Body)
{
    /// <summary>The one text by which clients know every refusal. No good answer contains it.</summary>
    public static Answer Refused { get; } = Text(400, "error");

    /// <summary>To somebody who is not signed in.</summary>
    public static Answer Stranger { get; } = Text(401, "error");

    /// <summary>Contains the text of a refusal, for whoever only wants to know whether something was done.</summary>
    public static Answer Failed { get; } = Text(500, AnswerMark.Fault);

    /// <summary>Somebody creates a place for guards that is there already; clients know this by the name of the key.</summary>
    public static Answer PlaceExists { get; } =
        Text(409, "duplicate key value violates unique constraint \"storage_village_id_slot_id_type_id_sslot_id_key\"");

    public static Answer Done { get; } = Json(new { status = "ok" });

    /// <summary>The same in a tenth of the bytes, for whoever understands it; null for what is not worth the work.</summary>
    public Lazy<byte[]>? Packed { get; private init; }

    /// <summary>For long answers that are the same for everybody, and so are packed once.</summary>
    public Answer Packable() => this with
    {
        Packed = new(() =>
        {
            using var packed = new MemoryStream();
            using (var packer = new GZipStream(packed, CompressionLevel.Optimal))
                packer.Write(Body);
            return packed.ToArray();
        }),
    };

    public static Answer Text(int status, string text) => new(status, Encoding.UTF8.GetBytes(text));

    public static Answer Json(object value) =>
        new(200, JsonSerializer.SerializeToUtf8Bytes(value, value.GetType(), GameJson.Options));
}
