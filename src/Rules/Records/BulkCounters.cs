/*
 * Carries one player counter, id and amount, within Bulk.user_counters.
 */
namespace Velmor.Rules.Records;

public sealed class BulkCounters
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int amount { get; set; }
}
