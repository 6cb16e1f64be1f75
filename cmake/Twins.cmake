# In-memory twins of the player records and their converters, written by tools/twingen from schema/records.
add_library(twins INTERFACE)
