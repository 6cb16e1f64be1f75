#pragma once
// A sensible player's pets: he calls kinds that he lacks, puts the best in their places and feeds them in that order.
namespace Menagerie {
void Keep();
}
